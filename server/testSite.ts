import { vi } from 'vitest'

/** For tests: the sample site as it starts, without what an earlier test has done there, and its people's calls. */
export async function freshSite() {
  vi.resetModules()
  const { sampleSite } = await import('./site.ts')
  const { personOf, signIn } = await import('./site/people.ts')
  const { planSocket } = await import('./planSocket.ts')
  const site = await sampleSite()

  /** Posts as the person with this id. */
  async function call(as: number, url: string, payload: object = {}) {
    const headers = { token: signIn(personOf(as)!) }
    return (await site.inject({ method: 'POST', url, headers, payload })).json()
  }
  return { call, personOf, planSocket }
}

// The first takes long, as its files are still to be read, and no test should wait for that.
await freshSite()
