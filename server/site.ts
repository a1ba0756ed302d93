import { createServer, type Server } from 'node:http'
import { isIP } from 'node:net'
import { Readable } from 'node:stream'
import { setTimeout } from 'node:timers/promises'
import multipart from '@fastify/multipart'
import websocket from '@fastify/websocket'
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify'
import { refuse, Refusal, SentFile, Whole, type Answer, type Channel } from './answers.ts'
import type { AppServer } from './app.ts'
import { askOf, guestOf, readForm, readJson, withOrigin } from './ask.ts'
import { connects } from './lines.ts'
import { modulesIn } from './modules.ts'
import { troubleOf } from './troubles.ts'

const largest = 200 * 1024 * 1024
const pathOf = (request: FastifyRequest) => request.url.split('?')[0] ?? ''

/** Players ask for a video piece by piece. */
function sendFile(request: FastifyRequest, response: FastifyReply, { type, content, headers }: SentFile) {
  response.headers(headers).type(type)
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? '') ?? []
  if (!Buffer.isBuffer(content) || !(from || to)) return response.send(content)
  const last = content.length - 1
  const start = from ? Number(from) : Math.max(0, content.length - Number(to))
  const end = from && to ? Math.min(Number(to), last) : last
  if (start > end) return response.code(416).header('content-range', `bytes */${content.length}`).send()
  response.code(206).header('content-range', `bytes ${start}-${end}/${content.length}`)
  return response.send(content.subarray(start, end + 1))
}

/** Begins to answer and breaks off. Without a beginning, browsers would send the call a second time by themselves. */
function* brokenOff() {
  yield '{'
  throw new Error('This answer gets lost on purpose')
}

const busy: Answer = () => refuse('服务器忙，请稍后再试')

function reply(call: string, answer: Answer) {
  return async (request: FastifyRequest, response: FastifyReply) => {
    // The site's own page and its pictures always come.
    const trouble = / \/sample\b/.test(call) ? undefined : troubleOf(guestOf(request), call)
    const body = await answerOf(trouble === 'refused' ? busy : answer, request)
    if (typeof trouble === 'number') await setTimeout(trouble * 1000)
    if (trouble === 'lost') return response.type('application/json').send(Readable.from(brokenOff()))
    if (body instanceof SentFile) return sendFile(request, response, body)
    // Failures of the business are told in the body alone. A file that doesn't exist has no body to tell it.
    if (request.method === 'GET' && isMissing(body)) response.code(404)
    return response
      .type('application/json; charset=utf-8')
      .send(withOrigin(JSON.stringify(body), `${request.protocol}://${request.host}`))
  }
}

const isMissing = (body: unknown) => typeof body === 'object' && body && 'code' in body && body.code === 404

async function answerOf(answer: Answer, request: FastifyRequest): Promise<unknown> {
  try {
    const data = await answer(await askOf(request))
    if (data instanceof SentFile) return data
    return data instanceof Whole ? data.body : { code: 200, msg: '操作成功', data: data ?? null }
  } catch (failure) {
    if (!(failure instanceof Refusal)) throw failure
    return { code: failure.code, msg: failure.message, data: failure.data ?? null }
  }
}

interface Business {
  default?: Record<string, Answer>
  channels?: Record<string, Channel>
}

/** Every file in answers/ brings the calls and websockets of one business. */
async function addAnswers(site: FastifyInstance) {
  for (const [, business] of await modulesIn<Business>('answers')) {
    for (const [call, answer] of Object.entries(business.default ?? {})) {
      const [method = '', url = ''] = call.split(' ')
      site.route({ method, url, handler: reply(call, answer) })
    }
    for (const [url, channel] of Object.entries(business.channels ?? {})) {
      site.get(url, { websocket: true }, async (socket, request) => channel(socket, await askOf(request)))
    }
  }
}

/** The upgrades of the site's own websockets; Vite listens for those of its hot reload by itself. */
function ownUpgrades(server: Server): Server {
  const own = createServer()
  server.on('upgrade', (request, socket, head) => {
    if (!request.headers['sec-websocket-protocol']?.startsWith('vite-')) {
      own.emit('upgrade', request, socket, head)
    }
  })
  return own
}

/** How this machine calls itself. */
const ownNames = /^(.+\.)?localhost$|^127(\.\d+){3}$|^\[::1\]$/i
/** Phones in the network know its number. Any other name may be that of a page from elsewhere, made to lead here. */
const isNumber = (host: string) => isIP(host.replace(/^\[|\]$/g, '')) > 0

interface Surroundings {
  /** Answers for the paths that no call has. */
  app?: (server: Server) => Promise<AppServer>
  /** Other machines may ask too. */
  open?: boolean
}

/** The sample site, without the app unless that is given. */
export async function sampleSite({ app, open }: Surroundings = {}): Promise<FastifyInstance> {
  const site = fastify({
    bodyLimit: largest,
    forceCloseConnections: true,
    routerOptions: { caseSensitive: true, maxParamLength: 2000 },
  })
  site.removeAllContentTypeParsers()
  site.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, readForm)
  site.addContentTypeParser('application/json', { parseAs: 'string' }, readJson)
  site.addContentTypeParser('text/plain', { parseAs: 'string' }, (_request, text, done) => done(null, text))
  await site.register(multipart, { limits: { fileSize: largest } })
  await site.register(websocket, { options: { server: ownUpgrades(site.server) } })
  site.addHook('onRequest', (request, response, done) => {
    if (!ownNames.test(request.hostname) && !(open && isNumber(request.hostname))) {
      const msg = open ? '请用网络地址（数字）打开示例工地' : '示例工地只对本机开放'
      return void response.code(403).send({ code: 403, msg, data: null })
    }
    // Without `done` the request stays unanswered, as it would without a network.
    if (connects(guestOf(request), request.raw.socket)) done()
  })
  await addAnswers(site)

  const appServer = await app?.(site.server)
  site.addHook('preClose', async () => appServer?.close?.())
  site.setNotFoundHandler(async (request, response) => {
    const missing = () => {
      const msg = `示例工地没有这个接口：${request.method} ${pathOf(request)}`
      response.hijack()
      response.raw.writeHead(404, { 'content-type': 'application/json; charset=utf-8' })
      response.raw.end(JSON.stringify({ code: 404, msg, data: null }))
    }
    const reads = request.method === 'GET' || request.method === 'HEAD'
    if (appServer && reads) await appServer.serve(request, response, missing)
    else missing()
  })
  site.setErrorHandler((error: Error & { statusCode?: number }, request, response) => {
    const code = error.statusCode ?? 500
    if (code >= 500) console.error(`${request.method} ${pathOf(request)}:`, error.stack)
    void response
      .code(code)
      .send({ code, msg: `示例工地出错：${request.method} ${pathOf(request)}`, data: null })
  })
  return site
}
