// @vitest-environment node
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { startSite } from './index.ts'
import { disconnect } from './lines.ts'
import { personOf, signIn, type Person } from './site/people.ts'

let site: Awaited<ReturnType<typeof startSite>>
/**
 * The address that the tests use for the site. It is set anew before each test, because one of
 * them switches it to another name of this machine.
 */
let phone: string
// Port 0 avoids a clash with a site that is already running; the real port is read from
// `site.port`.
beforeAll(async () => void (site = await startSite({ port: 0 })))
beforeEach(() => void (phone = `http://127.0.0.1:${site.port}`))
afterAll(() => site.close())

const manager = personOf(1001) as Person
const worker = personOf(1003) as Person

/**
 * Posts JSON, signed in as somebody or with an empty token. The result holds both the HTTP status
 * and the `code` of the body, because a refused call still comes with status 200 and tells its
 * failure in the body alone.
 */
async function call(path: string, { as, body }: { as?: Person; body?: unknown } = {}) {
  const headers = { 'content-type': 'application/json', token: as ? signIn(as) : '' }
  const reply = await fetch(phone + path, { method: 'POST', headers, body: JSON.stringify(body) })
  return { status: reply.status, ...((await reply.json()) as { code: number; msg: string; data: unknown }) }
}

/**
 * Uploads a file and returns the answer to fetching it back, not the answer to the upload. No
 * content type is set by hand: fetch writes it itself, with the boundary that separates the parts
 * of the form.
 */
async function upload(name: string, type: string, content: string) {
  const form = new FormData()
  form.append('file', new Blob([content], { type }), name)
  const reply = await fetch(`${phone}/apix/oss/fileUpload`, { method: 'POST', body: form })
  const { data } = (await reply.json()) as { data: { fileUrl: string } }
  return fetch(data.fileUrl)
}

test('an unknown path is named in the failure, without what its query held', async () => {
  const { status, msg } = await call('/app-api/nowhere?idCard=990106')
  // The pattern ends right after the path, so a query left in the message would fail the test.
  expect([status, msg]).toEqual([404, expect.stringMatching(/POST \/app-api\/nowhere$/)])
})

test.each([
  '/../package.json',
  '/%2e%2e/package.json',
  '/..%2fpackage.json',
  '/assets/..%2f..%2fpackage.json',
])('nothing outside the built app is served: %s', async (path) => {
  // `fetch` resolves dot segments, also those written %2e%2e, before it sends anything.
  // `node:http` sends the path as it stands, so the server really gets to see it.
  const { request } = await import('node:http')
  const status = await new Promise((done) =>
    request({ port: site.port, path }, (reply) => done(reply.resume().statusCode)).end(),
  )
  expect(status).toBe(404)
})

test('a picture is stored by its place on the site, whatever address the phone reached it by', async () => {
  const post = {
    communityId: '3001',
    content: '看照片',
    picUrl: JSON.stringify([`${phone}/sample/photos/box-1.svg`]),
  }
  const { data: id } = await call('/app-api/post/save', { as: worker, body: post })
  phone = phone.replace('127.0.0.1', 'localhost')
  const { data } = await call(`/app-api/post/info/${id}`, { as: manager })
  expect(data).toMatchObject({ picUrl: JSON.stringify([`${phone}/sample/photos/box-1.svg`]) })
})

// The columns are the name, the type the sender claims, and the disposition and type expected
// back. In the second row the ending .png wins over the claimed text/html. The drawing stays
// inline as SVG, which can hold scripts, so the policy header checked below matters most there.
test.each([
  ['page.html', 'text/html', 'attachment', 'application/octet-stream'],
  ['photo.png', 'text/html', 'inline', 'image/png'],
  ['drawing.svg', 'image/svg+xml', 'inline', 'image/svg+xml'],
])('an upload never runs as a page of the site: %s sent as %s', async (name, type, disposition, served) => {
  const { headers } = await upload(name, type, '<script>alert(1)</script>')
  expect(headers.get('content-disposition')).toBe(disposition)
  expect(headers.get('content-type')).toBe(served)
  expect(headers.get('x-content-type-options')).toBe('nosniff')
  expect(headers.get('content-security-policy')).toMatch(/^default-src 'none'/)
})

// The file has ten bytes, numbered 0 to 9. An open end runs to byte 9, and -4 means the last four,
// so it starts at 10 - 4 = 6. A start of 10 lies behind the last byte and gets 416 with the size
// alone.
test.each([
  ['bytes=0-1', 206, 'bytes 0-1/10', '01'],
  ['bytes=7-', 206, 'bytes 7-9/10', '789'],
  ['bytes=-4', 206, 'bytes 6-9/10', '6789'],
  ['bytes=10-', 416, 'bytes */10', ''],
])('a player gets the piece of a video that it asks for: %s', async (range, status, piece, text) => {
  const { url } = await upload('clip.mp4', 'video/mp4', '0123456789')
  const reply = await fetch(url, { headers: { range } })
  expect([reply.status, reply.headers.get('content-range'), await reply.text()]).toEqual([
    status,
    piece,
    text,
  ])
})

test('what somebody typed is no markup in the drawing of a licence', async () => {
  const company = { businessLicense: 'a', businessLicensePic: 'a', province: 'a', city: 'a', county: 'a' }
  const body = { ...company, name: '<script>alert(1)</script>', address: 'A & B' }
  await call('/app-api/company/save', { as: worker, body })
  const { data } = await call('/app-api/company/page', { as: worker })
  // The company's id is taken from the worker's list, as the answer to the save isn't looked at.
  const [{ id }] = (data as { record: [{ id: string }] }).record
  const drawing = await (await fetch(`${phone}/sample/licences/${id}`)).text()
  // The escaped form shows that the name is drawn at all; without this check, a drawing that left
  // it out would pass too.
  expect(drawing).toContain('&lt;script&gt;')
  expect(drawing).not.toContain('<script>')
})

// The origins are functions because this table is built before the site has started, when `phone`
// has no value yet.
test.each([
  ['its own page', 200, () => phone],
  ['any other page in the browser', 403, () => 'https://elsewhere.example'],
])('played by %s, the site answers with %s', async (_who, code, origin) => {
  const body = new URLSearchParams({ how: 'no' })
  const headers = { origin: origin() }
  const reply = await fetch(`${phone}/sample/controls/workbench-1`, { method: 'POST', headers, body })
  expect(await reply.json()).toMatchObject({ code })
})

test('an empty setting for the address lets no other machine in', async () => {
  vi.stubEnv('KESTROVA_HOST', '')
  const { port, close } = await startSite({ port: 0 })
  vi.unstubAllEnvs()
  // ::1 is this machine as well, but another address than 127.0.0.1. That the connection fails
  // shows that the site listens on the one address only.
  await expect(fetch(`http://[::1]:${port}/sample`)).rejects.toThrow()
  await close()
})

/** The status of a request that names the site so; `fetch` lets nobody choose the name. */
async function statusAs(host: string, port: number) {
  const { request } = await import('node:http')
  return new Promise((done) =>
    request({ port, path: '/sample', headers: { host } }, (reply) => done(reply.resume().statusCode)).end(),
  )
}

// All requests come from this machine; just the host header differs. The first three names are its
// own and always pass. In the fourth, localhost isn't the end of the name, so it fails even when
// the site is open. The last two are numbers of other machines and pass only then.
test('only a site that is open to the network answers other machines, and only by its number', async () => {
  const names = [
    'two.localhost:5200',
    '127.0.0.1:5200',
    '[::1]:5200',
    'localhost.elsewhere.example',
    '10.0.0.7',
    '[fd00::7]:5200',
  ]
  const statuses = (port: number) => Promise.all(names.map((name) => statusAs(name, port)))
  expect(await statuses(site.port)).toEqual([200, 200, 200, 403, 403, 403])
  const open = await startSite({ port: 0, host: '0.0.0.0' })
  expect(await statuses(open.port)).toEqual([200, 200, 200, 403, 200, 200])
  await open.close()
})

test('whoever is offline gets no answer, while everybody else does', async () => {
  disconnect(manager, 60)
  // The server destroys the connection without a word, so fetch itself fails and there is no
  // status to compare.
  await expect(call('/app-api/user/userinfo', { as: manager })).rejects.toThrow()
  expect((await call('/app-api/user/userinfo', { as: worker })).code).toBe(200)
  // Without seconds the offline time ends at once. This also frees the manager for the tests that
  // follow, which would otherwise fail for a minute.
  disconnect(manager)
  expect((await call('/app-api/user/userinfo', { as: manager })).code).toBe(200)
})

// `heard` is what the caller learns, `arrives` whether the post was saved all the same. A refused
// call never reaches its answer function, while a lost one runs it and only then breaks off. The
// kind 0.01 is a delay in seconds, so 10 milliseconds.
test.each([
  ['refused', '服务器忙，请稍后再试', false],
  ['lost', 'no answer', true],
  ['0.01', '操作成功', true],
])('the next call of one person is disturbed: %s', async (kind, heard, arrives) => {
  // A broken answer isn't valid JSON, so `call` rejects and the second handler turns that into a
  // word to compare.
  const post = (as: Person, content: string) =>
    call('/app-api/post/save', { as, body: { communityId: '3001', content } }).then(
      ({ msg }) => msg,
      () => 'no answer',
    )
  // With '0' seconds the trouble holds for one call only, under the worker's id and this part of
  // the path.
  const trouble = { kind, seconds: '0', who: worker.id, part: 'post/save' }
  await call('/sample/controls/network-2', { body: trouble })
  // The manager's call goes first, to show that it is neither disturbed nor uses up the trouble
  // meant for the worker.
  expect(await post(manager, 'beside it')).toBe('操作成功')
  expect(await post(worker, `disturbed, ${kind}`)).toBe(heard)
  expect(await post(worker, 'after it')).toBe('操作成功')
  const { data } = await call('/app-api/post/page/myPostList', { as: worker })
  // The kind is part of the text, so posts from the earlier rows of the table can't be mistaken
  // for this one.
  expect(JSON.stringify(data).includes(`disturbed, ${kind}`)).toBe(arrives)
})
