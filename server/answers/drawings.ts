import { answers, file, refuse } from '../answers.ts'
import { paperOf, pdfOf } from '../site/papers.ts'
import { personOf } from '../site/people.ts'
import { photo } from '../site/photos.ts'
import { portrait } from '../site/portraits.ts'

const picture = (svg: string | undefined) =>
  svg
    ? file('image/svg+xml; charset=utf-8', svg, { 'cache-control': 'max-age=600' })
    : refuse('没有这张图片', 404)

/** The pictures and documents that the site draws itself. */
export default answers({
  'GET /sample/people/:id.svg': ({ params }) => {
    const person = personOf(params.id)
    return picture(person && portrait(person))
  },
  'GET /sample/photos/:name': ({ params }) => picture(photo(params.name ?? '')),
  'GET /sample/papers/:name.pdf': ({ params }) => {
    const paper = paperOf(params.name ?? '') ?? refuse('没有这份文件', 404)
    return file('application/pdf', pdfOf(paper))
  },
})
