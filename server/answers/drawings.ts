/*
 * Serves pictures, video clips, a sound and PDF papers under the addresses that the rest of the
 * site uses for them. Most are generated on request; clips are read from disk. Drawings go through
 * `picture`, which turns a missing one into a 404, so the handlers may pass on undefined.
 */
import { readFile } from 'node:fs/promises'
import { answers, file, refuse } from '../answers.ts'
import { clips } from '../site/clips/scenes.ts'
import { paperOf, pdfOf } from '../site/papers.ts'
import { personOf } from '../site/people.ts'
import { photo } from '../site/photos.ts'
import { portrait } from '../site/portraits.ts'
import { sealPicture } from '../site/seals.ts'
import { voiceSound } from '../site/sounds.ts'

/**
 * The answer is SVG whatever the address ends in, '.png' included; the content type tells the
 * browser how to read it. Browsers may reuse a picture for 600 seconds, so a changed drawing can
 * take ten minutes to appear.
 */
const picture = (svg: string | undefined) =>
  svg
    ? file('image/svg+xml; charset=utf-8', svg, { 'cache-control': 'max-age=600' })
    : refuse('没有这张图片', 404)

/**
 * Other kinds get a grey icon. Keys are in lower case because the route admits one to five small
 * letters or digits; that pattern also keeps markup out of the kind, which `fileIcon` writes into
 * the SVG unescaped.
 */
const colours: Record<string, string> = {
  doc: '#2f74c9',
  xls: '#0e8043',
  ppt: '#d8642a',
  pdf: '#d92d32',
  zip: '#b45309',
}

/** What stands for a file that has no picture of its own. */
const fileIcon = (kind: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48"><path d="M10 3h20l9 9v30a3 3 0 0 1-3 3H10a3 3 0 0 1-3-3V6a3 3 0 0 1 3-3z" fill="${colours[kind] ?? '#5f6b7a'}" /><path d="M30 3l9 9h-9z" fill="#fff" opacity=".5" /><text x="23" y="34" font-size="11" font-weight="700" font-family="sans-serif" text-anchor="middle" fill="#fff">${kind.toUpperCase()}</text></svg>`

/** The pictures and documents that the site draws itself. */
export default answers({
  'GET /sample/people/:id.svg': ({ params }) => {
    const person = personOf(params.id)
    return picture(person && portrait(person))
  },
  'GET /images/ext/:kind.png': ({ params }) =>
    picture(/^[a-z0-9]{1,5}$/.test(params.kind ?? '') ? fileIcon(params.kind ?? '') : undefined),
  'GET /sample/seals/:id.svg': ({ params }) => picture(sealPicture(params.id ?? '')),
  'GET /sample/photos/:name': ({ params }) => picture(photo(params.name ?? '')),
  'GET /sample/clips/:name.mp4': async ({ params }) => {
    const name = params.name ?? ''
    // The name becomes part of a file path below, so it must first be one of the known clips.
    // `Object.hasOwn` ignores inherited keys: 'toString' is refused, though `in` would accept it.
    if (!Object.hasOwn(clips, name)) refuse('没有这段视频', 404)
    // The path is resolved from this module, so it does not depend on the directory in which the
    // server was started.
    return file('video/mp4', await readFile(new URL(`../site/clips/${name}.mp4`, import.meta.url)))
  },
  'GET /sample/sounds/voice.wav': () => file('audio/wav', voiceSound()),
  'GET /sample/papers/:name.pdf': ({ params }) => {
    const paper = paperOf(params.name ?? '') ?? refuse('没有这份文件', 404)
    return file('application/pdf', pdfOf(paper))
  },
})
