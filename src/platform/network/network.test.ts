import { EventEmitter } from 'node:events'
import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { keepFile, readFile, removeAllFiles } from '../files'
import { download, http, serverEvents, stream, upload, type ServerEvent } from './index'

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

const silenced = new EventEmitter()

/** A server that answers in the ways that go wrong on a building site. */
const replies: Record<string, (response: ServerResponse, body: Buffer) => unknown> = {
  '/refused': (response) => response.writeHead(500).end('{"msg":"m"}'),
  '/gateway': (response) => response.writeHead(504).end('<html>'),
  '/moved': (response) => response.writeHead(307, { Location: '/pieces' }).end(),
  '/echo': (response, body) => response.end(body),
  '/silent': (response) => response.write('half', () => silenced.emit('asked')),
  '/cut': (response) => {
    response.writeHead(200, { 'Content-Length': '10' }).write('half')
    setTimeout(() => response.destroy(), 20)
  },
  '/%E5%9B%BE.png': (response) => response.writeHead(200, { 'Content-Type': 'image/png' }).end('png'),
  '/pieces': async (response) => {
    const bytes = Buffer.from('event: append\nid: 7\ndata: 塔吊\n\ndata: 停\n\n')
    for (let at = 0; at < bytes.length; at += 5) {
      response.write(bytes.subarray(at, at + 5))
      await pause(2)
    }
    response.end()
  },
}

const server = createServer((request, response) => {
  const pieces: Buffer[] = []
  response.setHeader('Access-Control-Allow-Origin', '*')
  response.setHeader('Access-Control-Allow-Headers', '*')
  request.on('data', (piece: Buffer) => pieces.push(piece))
  request.on('end', () => {
    if (request.method === 'OPTIONS') response.end()
    else replies[request.url!.split('?')[0]!]!(response, Buffer.concat(pieces))
  })
})
let home = ''
beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  home = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => {
  server.closeAllConnections()
  server.close()
})

test('the body comes at any status, and a form goes out as one', async () => {
  expect(await http({ url: `${home}/refused` })).toMatchObject({ status: 500, body: { msg: 'm' } })
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' }
  const form = { url: `${home}/echo`, method: 'post', headers, data: { ocrType: 0, img: 'a+b=' } }
  expect((await http(form)).body).toBe('ocrType=0&img=a%2Bb%3D')
})

test('what can not be written as JSON has never left, so nobody is told that it may be done', async () => {
  const data: Record<string, unknown> = {}
  data.self = data
  await expect(http({ url: `${home}/echo`, method: 'post', data })).rejects.toBeInstanceOf(TypeError)
})

test.each([
  ['工资表\u202Excod.apk', '工资表xcod.apk'],
  [`工资表.docx${'\u2800'.repeat(150)}.apk`, '工资表.docx .apk'],
  [`工资表.docx${'\u3000\u200B'.repeat(99)}.apk`, '工资表.docx .apk'],
])(
  'a name is what it looks like, also in a record within the reply; words stay: %s',
  async (tricky, honest) => {
    const data = (name: string) => ({
      fileName: name,
      text: tricky,
      record: JSON.stringify({ files: [{ name }] }),
    })
    const told = await http({ url: `${home}/echo`, method: 'POST', data: data(tricky) })
    expect(told.body).toEqual(data(honest))
  },
)

test.each([
  ['too slow', () => http({ url: `${home}/silent`, timeout: 500 }), 'timeout'],
  ['a gateway that gave up', () => http({ url: `${home}/gateway` }), 'timeout'],
  [
    'sent on to another address',
    () => http({ url: `${home}/moved`, headers: { token: 'a' } }),
    'unreachable',
  ],
  ['called off', () => http({ url: `${home}/silent`, signal: soon() }), 'aborted'],
  ['broken off', () => http({ url: `${home}/cut` }), 'unreachable'],
  ['no server', () => http({ url: 'http://127.0.0.1:1/' }), 'unreachable'],
  ['a download that stands still', () => download({ url: `${home}/silent`, silence: 50 }), 'timeout'],
  ['a download called off', () => download({ url: `${home}/silent`, signal: soon() }), 'aborted'],
  ['half a download', () => download({ url: `${home}/cut` }), 'unreachable'],
])('%s is no reply', async (_case, call, reason) => {
  await expect(call()).rejects.toMatchObject({ reason, errMsg: expect.any(String) })
})

/** Calls off what is asked of `/silent`, once the server has it. Happy DOM never settles what is called off before. */
function soon() {
  const control = new AbortController()
  silenced.once('asked', () => control.abort())
  return control.signal
}

test('a file goes up by its path, with its name and further fields', async () => {
  const file = await keepFile(new File(['bytes'], '安全帽.txt', { type: 'text/plain' }))
  const { body } = await upload({ url: `${home}/echo`, file, fields: { user: 'test' } })
  expect(body).toMatch(/name="user"\s+test\s/)
  expect(body).toMatch(/name="file"; filename="安全帽.txt"/)
  expect(body).toContain('bytes')
  await expect(upload({ url: `${home}/echo`, file: '_doc/gone' })).rejects.toContain('重新选择')
})

test('a download lies on the phone under its own name; a failure page does not', async () => {
  const path = await download({ url: `${home}/%E5%9B%BE.png?x=/1` })
  expect(path).toMatch(/^_doc\/.*\.png$/)
  expect((await readFile(path))?.name).toBe('图.png')
  await expect(download({ url: `${home}/refused` })).rejects.toEqual({ status: 500, msg: '下载失败' })
})

test('what arrives after all files were removed is not kept', async () => {
  const late = download({ url: `${home}/%E5%9B%BE.png`, path: '_doc/late' })
  await removeAllFiles()
  await expect(late).rejects.toMatchObject({ reason: 'aborted' })
  expect(await readFile('_doc/late')).toBeUndefined()
})

test('a stream comes in whole characters and whole events', async () => {
  let text = ''
  expect(await stream({ url: `${home}/pieces` }, (piece) => (text += piece))).toBe(200)
  expect(text).toContain('data: 塔吊\n')

  const heard: ServerEvent[] = []
  await serverEvents({ url: `${home}/pieces` }, (event) => heard.push(event))
  expect(heard).toEqual([
    { id: '7', type: 'append', data: '塔吊' },
    { id: '7', type: 'message', data: '停' },
  ])
  expect(await stream({ url: `${home}/refused` }, () => expect.unreachable())).toBe(500)
})

test('a stream without a login is followed to another server', async () => {
  expect(await stream({ url: `${home}/moved` }, () => {})).toBe(200)
})
