import type { AddressInfo } from 'node:net'
import { builtApp, liveApp } from './app.ts'
import { sampleSite } from './site.ts'
import { sampleLogins } from './site/logins.ts'

interface Start {
  /** 0 takes any free port. */
  port?: number
  /** This machine alone, unless the setting KESTROVA_HOST says otherwise; 0.0.0.0 lets phones in. */
  host?: string
  /** Serve the app from its source, with hot reload, in place of the built one. */
  dev?: boolean
  /** Where the built app lies, if not in dist/. */
  built?: string
}

const isThisMachine = (host: string) => /^(localhost$|127\.|::1$)/.test(host)

/** Every server of the app, and the app itself, at one address. */
export async function startSite({
  port = 5200,
  host = process.env.KESTROVA_HOST || '127.0.0.1',
  dev = false,
  built,
}: Start = {}) {
  const site = await sampleSite({
    app: dev ? liveApp : () => Promise.resolve(builtApp(built)),
    open: !isThisMachine(host),
  })
  await site.listen({ port, host })
  return {
    port: (site.server.address() as AddressInfo).port,
    logins: sampleLogins,
    close: () => site.close(),
  }
}
