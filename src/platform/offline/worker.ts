/*
 * Keeps the whole app on the phone, so that it starts and opens its pages without a network. It answers for the files
 * of the app and for nothing else. A build is kept whole or not at all, and the one before it as long as a window may
 * need it.
 */
/// <reference lib="webworker" />
const worker = self as unknown as ServiceWorkerGlobalScope

/** The build fills this in. Browsers let a new worker fetch three files at a time, so all small ones come in one. */
declare const BUILD: { made: string; large: string[]; small: string }

const own = `app ${BUILD.made}`
const types: Record<string, string> = { js: 'text/javascript', css: 'text/css', svg: 'image/svg+xml' }

/** Nobody else shows the app within their own page: the web server says so as well (`deploy/nginx.conf`). */
const unframed = { 'content-security-policy': "frame-ancestors 'self'" }

/** A line that hangs says nothing: after this time without a byte, in milliseconds, it has failed. */
const silence = 30_000

async function fetchWhole(file: string): Promise<Response> {
  const stop = new AbortController()
  let patience: ReturnType<typeof setTimeout> | undefined
  const heard = () => {
    clearTimeout(patience)
    patience = setTimeout(() => stop.abort(), silence)
  }
  heard()
  try {
    const reply = await fetch(file, { cache: 'no-cache', signal: stop.signal })
    // Some web servers answer with the page where a file is missing.
    const isPage = reply.headers.get('content-type')?.includes('html')
    if (!reply.ok || isPage) throw new Error(`${file} did not come: ${reply.status}`)
    const reader = reply.body?.getReader()
    const parts: BlobPart[] = []
    for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
      heard()
      parts.push(part.value)
    }
    return new Response(new Blob(parts), reply)
  } finally {
    clearTimeout(patience)
  }
}

/** What came before the line broke off is there the next time. */
async function keep() {
  const cache = await caches.open(own)
  const fetchLarge = async (file: string) => {
    if (await cache.match(file)) return
    // Names below assets/ change with their content, and what is large outlives most builds.
    const known = file.startsWith('/assets/') ? await caches.match(file) : undefined
    await cache.put(file, known ?? (await fetchWhole(file)))
  }
  // One at a time: whoever has just opened the app for the first time needs the line as well.
  for (const file of BUILD.large) await fetchLarge(file)
  const small: Record<string, string> = await (await fetchWhole(BUILD.small)).json()
  for (const [file, text] of Object.entries(small)) {
    const type = types[file.replace(/^.*\./, '')] ?? 'text/html'
    const headers = { ...unframed, 'content-type': `${type}; charset=utf-8` }
    await cache.put(file, new Response(text, { headers }))
  }
}

/** The windows that show the app, the one used last before the others. */
async function windows() {
  const all = await worker.clients.matchAll({ type: 'window', includeUncontrolled: true })
  return all.filter(({ url, frameType }) => frameType !== 'nested' && new URL(url).pathname === '/')
}

/** At a start with no other window open, nobody needs the code of earlier builds any more. */
async function tidy() {
  if ((await windows()).length) return
  const old = (await caches.keys()).filter((name) => name.startsWith('app ') && name < own)
  await Promise.all(old.map((name) => caches.delete(name)))
}

async function answer(request: Request, file: string): Promise<Response> {
  const kept = async () => (await caches.match(file, { cacheName: own })) ?? caches.match(file)
  // A phone that has lost what it kept must not lock anybody out.
  return (await kept().catch(() => undefined)) ?? fetch(request)
}

worker.addEventListener('install', (event) => event.waitUntil(keep().then(() => worker.skipWaiting())))
// Also for the app that was opened before it: on the first day, that is the one people walk into a dead spot with.
worker.addEventListener('activate', (event) => event.waitUntil(worker.clients.claim()))
worker.addEventListener('fetch', (event) => {
  const { method, url, mode } = event.request
  const { origin, pathname } = new URL(url)
  if (method !== 'GET' || origin !== location.origin || !/^\/($|assets\/|static\/)/.test(pathname)) return
  if (mode === 'navigate') event.waitUntil(tidy())
  event.respondWith(answer(event.request, pathname))
})

/** Somebody tapped a notice: its page opens in the window that shows the app, or in a new one. */
async function show({ title, body, data }: Notification) {
  const [open] = await windows()
  if (!open) return worker.clients.openWindow(`/#${data}`)
  open.postMessage({ title, text: body, target: data as string })
  return open.focus()
}
worker.addEventListener('notificationclick', (event) => {
  event.notification.close()
  event.waitUntil(show(event.notification))
})

export {}
