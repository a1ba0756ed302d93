import { pageKey } from './hooks'
import { OpenPage } from './page'
import { writeQuery, type QueryInput } from './query'

/** For tests: an open page, and the `global` by which `mount` puts a component into it. */
export function inPage(query: QueryInput = {}) {
  const page = new OpenPage({ path: 'pages/test', meta: {} }, writeQuery(query))
  return { page, global: { provide: { [pageKey as symbol]: page } } }
}
