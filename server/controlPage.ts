import { readFileSync } from 'node:fs'
import type { Control, Field, Row } from './controls.ts'
import { plain } from './plain.ts'

const tokens = readFileSync(new URL('../src/styles/tokens.css', import.meta.url), 'utf8')

function fieldHtml({ name, label, value = '', options }: Field): string {
  const choices = options?.map(
    ([key, text]) =>
      `<option value="${plain(key)}"${key === value ? ' selected' : ''}>${plain(text)}</option>`,
  )
  const input = choices
    ? `<select name="${name}">${choices.join('')}</select>`
    : `<input name="${name}" value="${plain(value)}" autocomplete="off">`
  return `<label>${plain(label)}${input}</label>`
}

function rowHtml({ text, about, button, row = '', href }: Row): string {
  const title = href ? `<a href="${plain(href)}">${plain(text)}</a>` : `<b>${plain(text)}</b>`
  return `<li><span>${title}${about ? `<small>${plain(about)}</small>` : ''}</span>${
    button ? `<button name="row" value="${plain(row)}">${plain(button)}</button>` : ''
  }</li>`
}

export const rowsHtml = ({ rows }: Control) => rows?.().map(rowHtml).join('') ?? ''

function controlHtml(id: string, control: Control): string {
  const { title, about, fields, button } = control
  return `<form id="${id}">
  <h2>${plain(title)}</h2>
  ${about ? `<p>${plain(about)}</p>` : ''}
  ${fields?.().map(fieldHtml).join('') ?? ''}
  ${button ? `<button class="main">${plain(button)}</button>` : ''}
  <output role="status"></output>
  <ul>${rowsHtml(control)}</ul>
</form>`
}

const style = `
* { box-sizing: border-box }
body { margin: 0; background: var(--page); color: var(--text); font: var(--size-3)/1.5 system-ui, sans-serif }
header, main { max-width: 1080px; margin: auto; padding: var(--space-4) }
h1 { margin: var(--space-2) 0 0; font-size: var(--size-5) }
h2 { margin: 0; font-size: var(--size-4) }
p, small { margin: 0; color: var(--text-3); font-size: var(--size-2) }
nav { display: flex; flex-wrap: wrap; column-gap: var(--space-4) }
main { columns: 320px; column-gap: var(--space-4) }
form { scroll-margin-top: var(--space-4); display: grid; gap: var(--space-3); break-inside: avoid; margin: 0 0 var(--space-4); padding: var(--space-4);
  background: var(--surface); border-radius: var(--radius-2); box-shadow: var(--shadow) }
label { display: grid; gap: var(--space-1); color: var(--text-2); font-size: var(--size-2) }
input, select, button { width: 100%; min-height: var(--touch); padding: 0 var(--space-3); font: inherit;
  font-size: var(--size-3); color: var(--text); background: var(--surface); border: 1px solid var(--line-strong);
  border-radius: var(--radius-1) }
button { cursor: pointer; color: var(--primary-strong); border-color: var(--primary-strong) }
button.main { color: #fff; background: var(--primary-strong) }
button:disabled { opacity: .6 }
:focus-visible { outline: 3px solid var(--primary); outline-offset: 2px }
ul { display: grid; gap: var(--space-2); margin: 0; padding: 0; list-style: none }
li { display: flex; gap: var(--space-3); align-items: center; justify-content: space-between }
li span { min-width: 0; overflow-wrap: anywhere }
li small { display: block }
li button { flex: none; width: auto; min-width: 72px }
a { display: inline-block; min-height: var(--touch); line-height: var(--touch); color: var(--primary-strong) }
ul:empty, output:empty { display: none }
output { color: var(--success) }
output.failed { color: var(--danger) }`

/* The page works without a framework: every form sends what it holds, and its answer stands below its button. */
const script = `
const send = (url, body) => fetch(url, { method: 'POST', headers: { 'content-type': 'application/json' },
  body: JSON.stringify(body) }).then((reply) => reply.json())

for (const form of document.forms) form.onsubmit = async (event) => {
  event.preventDefault()
  const output = form.querySelector('output')
  const { submitter } = event
  const filled = Object.fromEntries(new FormData(form, submitter))
  submitter.disabled = true
  const { code, msg, data } = await send('/sample/controls/' + form.id, filled).catch(() => ({ msg: '示例工地没有回应，请看看它是否还在运行' }))
  submitter.disabled = false
  output.className = code === 200 ? '' : 'failed'
  output.value = code === 200 ? data.said : msg
  if (data?.storage) {
    localStorage.clear()
    sessionStorage.clear()
    for (const [key, value] of Object.entries(data.storage)) localStorage.setItem(key, JSON.stringify(value))
    location.href = '/'
  }
  refresh()
}

async function refresh() {
  if (document.hidden) return
  const { data } = await fetch('/sample/controls').then((reply) => reply.json()).catch(() => ({}))
  for (const [id, rows] of Object.entries(data ?? {})) {
    const list = document.getElementById(id).querySelector('ul')
    if (list.dataset.rows !== rows && !list.contains(document.activeElement)) list.innerHTML = list.dataset.rows = rows
  }
}
setInterval(refresh, 2000)`

export const controlPage = (controls: ReadonlyMap<string, Control>) => `<!doctype html>
<html lang="zh-Hans">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>示例工地</title>
<link rel="icon" href="/static/logo.svg">
<style>${tokens}${style}</style>
</head>
<body>
<header>
  <h1>示例工地</h1>
  <p>在这里扮演工地：登录、回话、报警、断网。应用里马上就能看到。</p>
  <nav>${[...controls].map(([id, { title }]) => `<a href="#${id}">${plain(title)}</a>`).join('')}</nav>
</header>
<main>${[...controls].map(([id, control]) => controlHtml(id, control)).join('\n')}</main>
<script>${script}</script>
</body>
</html>`
