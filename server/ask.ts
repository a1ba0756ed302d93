import type { FastifyRequest } from 'fastify'
import { recordOf, refuse, type Ask, type Upload } from './answers.ts'
import { ownerOf } from './site/people.ts'

type Fields = Record<string, unknown>

/**
 * The site keeps its own addresses as `/sample/…`. They leave as full addresses, at the name that the phone
 * used, and come back the same way; also inside texts that hold JSON or HTML.
 */
export const withOrigin = (json: string, origin: string) => json.replaceAll('"/sample/', `"${origin}/sample/`)
const withoutOrigin = (text: string, origin: string) => text.replaceAll(`${origin}/sample/`, '/sample/')

const originOf = (request: FastifyRequest) => `${request.protocol}://${request.host}`

/** Nothing at all is a body too: many calls send none, with the type of JSON. */
export function readJson(
  request: FastifyRequest,
  text: string | Buffer,
  done: (failure: Error | null, body?: unknown) => void,
) {
  try {
    done(null, text.length ? JSON.parse(withoutOrigin(String(text), originOf(request))) : undefined)
  } catch {
    done(Object.assign(new Error('the body is not JSON'), { statusCode: 400 }))
  }
}

export function readForm(
  request: FastifyRequest,
  text: string | Buffer,
  done: (failure: Error | null, body?: unknown) => void,
) {
  const fields = Object.entries(Object.fromEntries(new URLSearchParams(String(text))))
  done(
    null,
    Object.fromEntries(fields.map(([name, value]) => [name, withoutOrigin(value, originOf(request))])),
  )
}

async function readUploads(request: FastifyRequest): Promise<[Fields, Upload[]]> {
  const fields: Fields = {}
  const files: Upload[] = []
  for await (const part of request.parts()) {
    if (part.type === 'field') fields[part.fieldname] = part.value
    else {
      const bytes = await part.toBuffer()
      files.push({ field: part.fieldname, name: part.filename, type: part.mimetype, bytes })
    }
  }
  return [fields, files]
}

/** A websocket and a stream of events carry the token in their address. */
export function guestOf(request: FastifyRequest) {
  const { token } = request.query as Fields
  const tokens = [request.headers.token, request.headers['app-token'], token]
  return tokens.map((one) => ownerOf(String(one))).find(Boolean)
}

export async function askOf(request: FastifyRequest): Promise<Ask> {
  const header = (name: string) => String(request.headers[name.toLowerCase()] ?? '')
  const guest = guestOf(request)
  const [sent, files] = request.isMultipart() ? await readUploads(request) : [request.body, []]
  return {
    guest,
    get me() {
      return guest ?? refuse('token无效', 401)
    },
    params: request.params as Record<string, string>,
    query: request.query as Record<string, string>,
    body: recordOf(sent),
    sent,
    files,
    header,
    origin: originOf(request),
  }
}
