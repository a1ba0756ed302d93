/* npm start: the sample site and the app at one address. `--dev` takes the app from its sources, with hot reload. */
import { networkInterfaces } from 'node:os'
import { buildApp } from './build.mjs'
import { giveUp, load, prepare } from './prepare.mjs'

prepare()
const dev = process.argv.includes('--dev')
if (!dev) await buildApp()
const { startSite } = await load('server/index.ts')

/** Takes the port that the setting PORT names, or the first free one from the usual port on. */
async function open() {
  const wanted = Number(process.env.PORT)
  for (let port = wanted || 5200; ; port++) {
    try {
      return await startSite({ port, dev })
    } catch (failure) {
      if (failure.code !== 'EADDRINUSE') throw failure
      if (wanted) giveUp(`Port ${wanted} is taken. Name another one in the setting PORT, or leave it out.`)
    }
  }
}

const { port, logins } = await open()
// Whoever started this may want to know, and takes it along.
process.send?.({ port })
process.on('disconnect', () => process.exit())
if (process.argv.includes('--again')) console.log('The sample site has started anew.')
else greet()

function greet() {
  const people = logins.map(
    ({ mobile, password, name, about }) => `  ${mobile}  ${password}  ${name}（${about}）`,
  )
  // Other devices come in only when they are let in.
  const outside = (process.env.KESTROVA_HOST === '0.0.0.0' ? Object.values(networkInterfaces()).flat() : [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => `\n  http://${address}:${port}      from a phone in the same network`)
  console.log(`
Kestrova is open at
  http://localhost:${port}
  http://two.localhost:${port}      a second phone, for a second person${outside.join('')}

Sign in as
${people.join('\n')}

Play the site (write as a colleague, raise an alarm, read the last SMS code) at
  http://localhost:${port}/sample

Ctrl+C ends it.`)
}
