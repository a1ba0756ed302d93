import { createHash } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { Server } from 'node:http'
import { extname, resolve, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import type { FastifyReply, FastifyRequest } from 'fastify'

const root = fileURLToPath(new URL('..', import.meta.url))

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json; charset=utf-8',
  '.woff2': 'font/woff2',
}
const packs = /^(text|application)\/|svg/

const packers = {
  br: (bytes: Buffer) =>
    promisify(brotliCompress)(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  gzip: (bytes: Buffer) => promisify(gzip)(bytes, { level: 9 }),
  identity: (bytes: Buffer) => Promise.resolve(bytes),
}

/** Packed files by their content, so that a new build is never answered from an old one. */
const packed = new Map<string, Promise<Buffer>>()

async function builtFile(dist: string, path: string) {
  const file = resolve(dist, `.${path === '/' ? '/index.html' : path}`)
  const type = types[extname(file)]
  if (!file.startsWith(dist + sep) || !type) return undefined
  const bytes = await readFile(file).catch(() => undefined)
  return bytes && { bytes, type, mark: createHash('sha1').update(bytes).digest('base64url') }
}

/** Answers with a file of the built app, if there is one at this address. */
async function sendBuilt(dist: string, request: FastifyRequest, reply: FastifyReply): Promise<boolean> {
  const path = decodeURIComponent(request.url.split('?')[0] ?? '/')
  const file = await builtFile(dist, path)
  if (!file) return false
  // Names below assets/ change with their content, all others have to be asked for again.
  reply.header('cache-control', path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache')
  reply.header('etag', `"${file.mark}"`).header('vary', 'accept-encoding').type(file.type)
  if (request.headers['if-none-match'] === `"${file.mark}"`) {
    await reply.code(304).send()
    return true
  }
  const accepted = packs.test(file.type) ? String(request.headers['accept-encoding']) : ''
  const encoding = (['br', 'gzip'] as const).find((name) => accepted.includes(name)) ?? 'identity'
  const key = `${encoding} ${file.mark}`
  const body = packed.get(key) ?? packers[encoding](file.bytes)
  packed.set(key, body)
  if (encoding !== 'identity') reply.header('content-encoding', encoding)
  await reply.send(await body)
  return true
}

export interface AppServer {
  /** Answers with a part of the app; calls `missing` when there is none at this address. */
  serve(request: FastifyRequest, reply: FastifyReply, missing: () => void): Promise<void>
  close?(): Promise<void>
}

/** The app as it was built into a folder. */
export const builtApp = (folder = 'dist'): AppServer => ({
  async serve(request, reply, missing) {
    if (!(await sendBuilt(resolve(root, folder), request, reply))) missing()
  },
})

/** The app straight from its source, with hot reload over the port of the site. */
export async function liveApp(site: Server): Promise<AppServer> {
  const { createServer } = await import('vite')
  const vite = await createServer({
    root,
    appType: 'custom',
    server: { middlewareMode: true, ws: { server: site } },
  })
  return {
    async serve(request, reply, missing) {
      if (request.url.split('?')[0] === '/') {
        const page = await readFile(resolve(root, 'index.html'), 'utf8')
        await reply.type(types['.html'] ?? '').send(await vite.transformIndexHtml(request.url, page))
      } else if (request.url === '/sw.js') {
        // The worker of a built app would go on showing that.
        await reply.type(types['.js'] ?? '').send(await readFile(resolve(root, 'deploy/remove-worker.js')))
      } else {
        reply.hijack()
        vite.middlewares(request.raw, reply.raw, missing)
      }
    },
    close: () => vite.close(),
  }
}
