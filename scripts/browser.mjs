import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { giveUp } from './prepare.mjs'

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome', 'msedge']
const usualPlaces = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  ...['ProgramFiles', 'ProgramFiles(x86)', 'LOCALAPPDATA'].flatMap((folder) => [
    join(process.env[folder] ?? '', 'Google/Chrome/Application/chrome.exe'),
    join(process.env[folder] ?? '', 'Microsoft/Edge/Application/msedge.exe'),
  ]),
]

function chromiumHere() {
  const set = process.env.CHROMIUM
  if (set && !existsSync(set)) giveUp(`The setting CHROMIUM names ${set}, where nothing is.`)
  const ending = process.platform === 'win32' ? '.exe' : ''
  const onPath = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name + ending)))
  return set || [...onPath, ...usualPlaces].find((file) => existsSync(file))
}

/** Only Linux may come without a font for Chinese. */
const fontHere = () =>
  process.platform !== 'linux' || !!spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' }).stdout?.trim()

/** Installs Debian packages where that is possible: as root, and with apt. */
function install(packages) {
  if (process.getuid?.() !== 0 || spawnSync('apt-get', ['--version']).status !== 0) return
  console.log(`Installing ${packages.join(' and ')}…`)
  const apt = (...words) =>
    spawnSync('apt-get', ['-qq', '-o', 'DPkg::Lock::Timeout=300', ...words], {
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
      stdio: ['ignore', 'ignore', 'inherit'],
    })
  apt('update')
  apt('install', '-y', '--no-install-recommends', ...packages)
}

/** The path of a Chromium that can show Chinese. Installs what is missing, or says what to install. */
export function findBrowser() {
  const missing = [
    ...(chromiumHere() ? [] : ['chromium']),
    ...(fontHere() ? [] : ['fontconfig', 'fonts-noto-cjk']),
  ]
  if (missing.length) install(missing)
  if (!fontHere())
    console.warn('No Chinese font is installed: texts will be empty boxes (Debian: fonts-noto-cjk).')
  return (
    chromiumHere() ??
    giveUp(
      'This opens the app in a browser: install Chromium, Chrome or Edge, or name its program in CHROMIUM.',
    )
  )
}
