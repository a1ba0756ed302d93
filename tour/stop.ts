import type { Page } from 'playwright-core'
import type { QueryInput } from '../src/platform/pages/query.ts'

/** Who may be signed in during the tour, by the id that the sample site knows them by. */
export const people = {
  /** Project manager with three projects. */
  manager: '1001',
  /** Worker of a carpenters' team. */
  worker: '1003',
  /** Keeper of the documents, with the view of a single person. */
  clerk: '1002',
  visitor: '1004',
  /** Has just registered: no project, not verified. */
  newcomer: '1005',
  nobody: '',
}

/** A page as somebody sees it. */
export interface Stop {
  /** As in the page table: `pages/Enterprise/information`. */
  path: string
  query?: QueryInput
  /** The project manager unless told otherwise. */
  as?: keyof typeof people
  /** Tells the stops of one page apart: "signed out". */
  about?: string
  /** On an iPhone that is slow. Lists draw in another order there. */
  iphone?: boolean
  /** What to do there, until what should be seen is seen. `top(phone)` is the page on top. */
  steps?: (phone: Page) => Promise<unknown>
}

/** The page on top. Those below it are in the document too. */
export const top = (phone: Page) => phone.locator('.page:not([inert])')

/** Puts a photo into a form, and waits until it has arrived: before that nothing can be sent. */
export async function addPhoto(phone: Page) {
  const file = phone.waitForEvent('filechooser')
  await top(phone).getByText('上传照片').click()
  await phone.getByText('从相册选择').click()
  await (await file).setFiles('public/static/img/toux.png')
  await top(phone).getByRole('button', { name: '查看照片' }).last().waitFor()
  await top(phone).locator('[data-unsent]').waitFor({ state: 'detached' })
}
