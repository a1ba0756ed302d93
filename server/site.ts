import { readdir } from 'node:fs/promises'
import multipart from '@fastify/multipart'
import websocket from '@fastify/websocket'
import fastify, { type FastifyInstance, type FastifyRequest } from 'fastify'
import { Refusal, refuse, Whole, type Answer, type Ask, type Upload } from './answers.ts'
import { signedIn } from './site/people.ts'

async function uploadsOf(
  request: FastifyRequest,
): Promise<[fields: Record<string, unknown>, files: Upload[]]> {
  const fields: Record<string, unknown> = {}
  const files: Upload[] = []
  for await (const part of request.parts()) {
    if (part.type === 'field') fields[part.fieldname] = part.value
    else
      files.push({
        field: part.fieldname,
        name: part.filename,
        type: part.mimetype,
        bytes: await part.toBuffer(),
      })
  }
  return [fields, files]
}

async function askOf(request: FastifyRequest): Promise<Ask> {
  const header = (name: string) => String(request.headers[name.toLowerCase()] ?? '')
  const guest = signedIn.get(header('token')) ?? signedIn.get(header('app-token'))
  const [fields, files] = request.isMultipart() ? await uploadsOf(request) : [request.body ?? {}, []]
  return {
    guest,
    get me() {
      return guest ?? refuse('token无效', 401)
    },
    params: request.params as Record<string, string>,
    query: request.query as Record<string, string>,
    body: fields as Record<string, unknown>,
    files,
    header,
    origin: `${request.protocol}://${request.host}`,
  }
}

function reply(answer: Answer) {
  return async (request: FastifyRequest) => {
    try {
      const data = await answer(await askOf(request))
      return data instanceof Whole ? data.body : { code: 200, msg: '操作成功', data: data ?? null }
    } catch (failure) {
      if (!(failure instanceof Refusal)) throw failure
      return { code: failure.code, msg: failure.message, data: failure.data ?? null }
    }
  }
}

/** The sample site: every file in answers/ brings the calls of one business. */
export async function sampleSite(): Promise<FastifyInstance> {
  const site = fastify({ bodyLimit: 200 * 1024 * 1024, routerOptions: { caseSensitive: true } })
  await site.register(multipart, { limits: { fileSize: 200 * 1024 * 1024 } })
  await site.register(websocket)
  const folder = new URL('./answers/', import.meta.url)
  for (const file of (await readdir(folder)).filter((name) => /^[^.]+\.ts$/.test(name)).sort()) {
    const { default: table } = (await import(new URL(file, folder).href)) as {
      default: Record<string, Answer>
    }
    for (const [call, answer] of Object.entries(table)) {
      const [method = '', url = ''] = call.split(' ')
      site.route({ method, url, handler: reply(answer) })
    }
  }
  site.setNotFoundHandler((request, response) => {
    const path = request.url.split('?')[0]
    void response.code(404).send({ code: 404, msg: `示例工地没有这个接口：${request.method} ${path}` })
  })
  return site
}
