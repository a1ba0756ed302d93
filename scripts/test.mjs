/* npm test: everything that must hold before a change is handed over. What failed is told at once, and again at the end. */
import { spawn } from 'node:child_process'
import { findBrowser } from './browser.mjs'
import { load, prepare } from './prepare.mjs'

prepare()
findBrowser()
const { writeTags } = await load('build/components.ts')
writeTags()

const checks = {
  types: ['node_modules/vue-tsc/bin/vue-tsc.js', '--noEmit'],
  style: ['node_modules/eslint/bin/eslint.js', '.'],
  promises: ['node_modules/eslint/bin/eslint.js', '--config', 'build/promises.js', 'src'],
  format: ['node_modules/prettier/bin/prettier.cjs', '--check', '--log-level=warn', '.'],
  unit: ['node_modules/vitest/vitest.mjs', 'run', '--reporter=dot', '--silent=passed-only'],
}

const tell = ({ name, output }) => console.log(`\n──── ${name}\n${output}\n`)

/** Runs one check, and tells what it printed if it failed. */
function run([name, command]) {
  const start = Date.now()
  return new Promise((resolve) => {
    const child = spawn(process.execPath, command, {
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...process.env, NO_COLOR: '1' },
    })
    let output = ''
    for (const stream of [child.stdout, child.stderr])
      stream.setEncoding('utf8').on('data', (text) => (output += text))
    child.on('close', (code) => {
      const seconds = ((Date.now() - start) / 1000).toFixed(1)
      console.log(`${name.padEnd(8)} ${code === 0 ? 'passed' : 'FAILED'}, ${seconds} s`)
      const result = { name, output: output.trim(), passed: code === 0 }
      if (!result.passed) tell(result)
      resolve(result)
    })
  })
}

// The tour has the machine for itself: it fails on pages that take too long.
const results = await Promise.all(Object.entries(checks).map(run))
results.push(await run(['tour', ['scripts/tour.mjs']]))
results.push(await run(['offline', ['scripts/offline.mjs']]))

/** These end with their counts. */
const counted = (word) =>
  results
    .filter(({ name }) => ['unit', 'tour', 'offline'].includes(name))
    .map(({ output }) => Number([...output.matchAll(new RegExp(`(\\d+) ${word}`, 'g'))].at(-1)?.[1] ?? 0))
    .reduce((sum, count) => sum + count)

const failed = results.filter(({ passed }) => !passed)
failed.forEach(tell)
if (failed.length) console.log(`\nFailed: ${failed.map(({ name }) => name).join(', ')}`)
console.log(`\nTests: ${counted('passed')} passed, ${counted('failed')} failed`)
process.exit(failed.length ? 1 : 0)
