import { writeFile } from 'node:fs/promises'
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Browser } from 'playwright-core'
import type { Visit } from './tour.ts'

const style = `
  body { margin: 0; font: 12px system-ui, sans-serif; background: #ddd }
  section { display: grid; grid-template-columns: repeat(8, 195px); gap: 16px; padding: 16px; width: max-content }
  h2 { grid-column: 1 / -1; margin: 0 }
  figure { margin: 0 }
  img { display: block; width: 195px; background: #fff }
  figcaption { padding: 4px 0; overflow-wrap: anywhere }
  .failed { color: #c00 }`

const cell = ({ name, picture, faults }: Visit) => `
  <figure${faults.length ? ' class="failed"' : ''}>
    <a href="${picture}"><img src="${picture}" alt="" /></a>
    <figcaption>${name}</figcaption>
  </figure>`

/** Lays the pictures of each chapter side by side: all on index.html, and each chapter as a picture too. */
export async function contactSheets(browser: Browser, visits: readonly Visit[], folder: string) {
  const chapters = [...new Set(visits.map(({ chapter }) => chapter))]
  const sections = chapters.map((chapter) => {
    const cells = visits.filter((visit) => visit.chapter === chapter).map(cell)
    return `<section id="${chapter}"><h2>${chapter}</h2>${cells.join('')}</section>`
  })
  const file = resolve(folder, 'index.html')
  await writeFile(file, `<!doctype html><meta charset="utf-8" /><style>${style}</style>${sections.join('')}`)
  const page = await browser.newPage({ viewport: { width: 1720, height: 1000 } })
  await page.goto(pathToFileURL(file).href)
  for (const chapter of chapters)
    await page.locator(`#${chapter}`).screenshot({ path: resolve(folder, `sheet-${chapter}.png`) })
  console.log(`Pictures: ${folder}/index.html, and ${chapters.map((name) => `sheet-${name}.png`).join(', ')}`)
}
