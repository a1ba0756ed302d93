import { expect, test, vi } from 'vitest'

test('pictures and cameras are named by addresses that the phone reaches', async () => {
  vi.stubEnv('VITE_PLAN_URL', '/plan http://10.0.0.5:8093')
  vi.stubEnv('VITE_BASE_URL', 'https://main.example.com')
  const { readBody } = await import('./read')
  const { planURL, baseURL } = await import('@/settings')
  expect([planURL, baseURL]).toEqual([`${location.origin}/plan`, 'https://main.example.com'])

  const told = (own: string, ws: string) => ({
    photo: `${own}/a.png?x=1`,
    record: JSON.stringify({ html: `<img src="${own}/b.png">`, own }),
    camera: `${ws}/live`,
    other: ['http://10.0.0.5:80931/a', 'http://10.0.0.50/a'],
  })
  const sent = JSON.stringify(told('http://10.0.0.5:8093', 'ws://10.0.0.5:8093'))
  const expected = told(planURL, planURL.replace('http', 'ws'))
  expect(readBody(sent)).toEqual(expected)
  // Some servers write every slash like this.
  expect(readBody(sent.replaceAll('/', '\\/'))).toEqual(expected)
})
