/* npm run dev: the site and the app from their sources. The site starts anew when a file in server/ changes. */
import { fork } from 'node:child_process'
import { watch } from 'node:fs'
import { prepare } from './prepare.mjs'

prepare()

let site
/** Where it stands; phones look for it there again. */
let port

function open() {
  const again = port ? ['--again'] : []
  const env = { ...process.env, PORT: port ?? process.env.PORT ?? '' }
  site = fork('scripts/start.mjs', ['--dev', ...again], { env })
  site.on('message', (opened) => (port = opened.port))
  site.on('exit', (code) => port || process.exit(code))
}

function reopen() {
  if (site.exitCode !== null) open()
  else if (!site.killed) {
    site.on('exit', open)
    site.kill()
  }
}

open()
let timer
watch('server', { recursive: true }, (_change, file) => {
  if (!file?.endsWith('.ts') || file.endsWith('.test.ts')) return
  clearTimeout(timer)
  timer = setTimeout(reopen, 100)
})
