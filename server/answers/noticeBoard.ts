import { answers, file } from '../answers.ts'
import { plain } from '../plain.ts'
import { ownerOf } from '../site/people.ts'
import { membershipsOf } from '../site/memberships.ts'
import { projectOf } from '../site/projects.ts'
import { ago, timeText } from '../site/time.ts'

const notices = [
  ['本周五停水通知', '周五 13:00 至 17:00 生活区检修管道，请各班组提前储水。'],
  ['高温作业时间调整', '11:30 至 15:00 停止露天作业，早班提前到 5:30 开始。'],
  ['塔吊维保', '2 号塔吊周日上午停机保养，吊装计划请提前一天报调度。'],
] as const

const page = (name: string, room: number) => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8" /><meta name="viewport" content="width=device-width" /><title>公告栏</title>
<style>body{margin:0;padding:${room}px 16px 16px;font:16px/1.5 system-ui,sans-serif;color:#17202c;background:#f8f8f8}
header{display:flex;align-items:center}h1{flex:1;margin:0 44px 0 0;font-size:17px;text-align:center}
button{width:44px;height:48px;font:28px/1 system-ui;color:inherit;background:none;border:0}
section{margin:12px 0;padding:16px;background:#fff;border-radius:16px}h2{margin:0 0 4px;font-size:16px}p{margin:0}small{color:#5f6b7a}</style>
<header><button aria-label="返回" onclick="parent.postMessage({ action: 'back' }, '*')">‹</button><h1>公告栏</h1></header>
<small>${plain(name)}</small>
${notices.map(([title, text], at) => `<section><h2>${title}</h2><p>${text}</p><small>${timeText(ago({ days: at })).slice(0, 10)}</small></section>`).join('\n')}
</html>`

export default answers({
  'GET /single/file/APPboard': ({ query }) => {
    const reader = ownerOf(query.id ?? '')
    const isMember = reader && membershipsOf(reader).some(({ projectId }) => projectId === query.projectId)
    const name = isMember ? (projectOf(query.projectId)?.name ?? '') : '请先加入项目'
    return file('text/html; charset=utf-8', page(name, Number(query.systemBarHeight) || 0))
  },
})
