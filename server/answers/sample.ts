import { answers, file, refuse, textOf } from '../answers.ts'
import { controlPage, rowsHtml } from '../controlPage.ts'
import { allControls, OpenApp } from '../controls.ts'
import { storageOf } from '../site/logins.ts'
import { personByMobile } from '../site/people.ts'

/** What the site offers to tests and to whoever plays it, beside the app's calls. */
export default answers({
  'POST /sample/login': ({ body }) => storageOf(personByMobile(body.mobile) ?? refuse('没有这个示例账号')),

  'GET /sample': async () => file('text/html; charset=utf-8', controlPage(await allControls())),
  'GET /sample/controls': async () =>
    Object.fromEntries([...(await allControls())].map(([id, control]) => [id, rowsHtml(control)])),
  'POST /sample/controls/:id': async ({ params, body, header }) => {
    // Any page that is open in the browser can send a form here. Only the site's own may play it.
    const sender = header('origin')
    if (sender && !sender.endsWith(`//${header('host')}`)) refuse('请在示例工地的页面上操作', 403)
    const { act } = (await allControls()).get(params.id ?? '') ?? refuse('没有这项操作')
    const filled = Object.entries(body).map(([name, value]) => [name, textOf(value)] as const)
    const outcome = await act?.(Object.fromEntries(filled))
    return outcome instanceof OpenApp
      ? { said: '正在打开应用…', storage: outcome.storage }
      : { said: outcome }
  },
})
