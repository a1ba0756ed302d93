/*
 * Builds sample messages as pairs of a sender's id and the words that `say` completes with ids,
 * times and readers. Most are constants made once at load, while `approval` and `picture` build
 * theirs on each call of `kindsOfMessages`.
 */
import { approvals } from './approvals.ts'
import './approvalSamples.ts'
import type { Said } from './messagingDialogs.ts'
import { mentionedFile } from './messagingFiles.ts'
import { photoOf } from './photos.ts'

/* Messages of all kinds, also of those that only other apps of the company send. */

type Words = Partial<Said> & Pick<Said, 'msg'>

/**
 * `say` turns type 'file' with `msg.type` 'img' into the `mtype` 'image', which sets `has_image`
 * in the dialog.
 */
const picture = (path: string, name: string): Words => ({
  type: 'file',
  msg: { type: 'img', name, ext: 'png', size: 182_400, path, thumb: path, width: 800, height: 600 },
})

/**
 * Here `msg.type` is 'file', so the `mtype` stays 'file' and the video counts for `has_file`.
 */
const video: Words = {
  type: 'file',
  msg: {
    type: 'file',
    name: '塔吊试吊.mp4',
    ext: 'mp4',
    size: 37_462,
    path: '/sample/clips/site.mp4',
    thumb: photoOf('site'),
    width: 800,
    height: 600,
  },
}

const voice: Words = {
  type: 'record',
  msg: { path: '/sample/sounds/voice.wav', duration: 3000, text: '东门的料到了，来两个人卸车。' },
}

const sticker: Words = { type: 'emoticon', msg: { text: '<img class="emoticon" data-name="辛苦了">' } }

const meeting: Words = {
  type: 'meeting',
  msg: { name: '监理例会', userId: 1006, meetingid: '482917365', endTime: null },
}

const list = ['灭火器在有效期内', '配电箱上锁', '临边防护完好']
/**
 * Without a type, `say` makes it 'text'. Only index 0 is falsy, so the first item is checked and
 * the other two aren't.
 */
const checklist: Words = {
  msg: {
    text: `<p>晚间巡查：</p><ol>${list.map((text, at) => `<li data-list="${at ? 'unchecked' : 'checked'}">${text}</li>`).join('')}</ol>`,
  },
}

const chain: Words = {
  type: 'word-chain',
  msg: {
    uuid: 'chain-of-lunch',
    text: '#接龙 \n明天加班订餐',
    createid: 1008,
    list: [
      { id: 1, type: 'case', userId: 1008, text: '姓名 份数' },
      { id: 2, type: 'text', userId: 1008, text: '郑海波 1' },
      { id: 3, type: 'text', userId: 1003, text: '陈铁柱 6' },
      { id: 4, type: 'text', userId: 1009, text: '冯立新 4' },
      { id: 5, type: 'text', userId: 1011, text: '韩冬生 3' },
    ],
  },
}

/**
 * `votes` refers to the ids in `list`: 1003 chose 7:00 and 1007 chose 6:40.
 */
const vote: Words = {
  type: 'vote',
  msg: {
    uuid: 'vote-of-briefing',
    userId: 1006,
    text: '班前会改到几点？',
    multiple: 0,
    anonymous: 0,
    state: 1,
    list: [
      { id: 1, text: '6:40' },
      { id: 2, text: '7:00' },
    ],
    votes: [
      { userId: 1003, votes: [2] },
      { userId: 1007, votes: [1] },
    ],
  },
}

/**
 * The file's id is handed out at load, so the link is put together from the entry. `{{RemoteURL}}`
 * has no dollar sign and stays in the text as it is.
 */
const linked: Words = {
  msg: {
    text: `<p>交底资料在这里：<a class="mention file" href="{{RemoteURL}}single/file/${mentionedFile.id}">~${mentionedFile.name}.pdf</a></p>`,
  },
}

/**
 * A function, so that the first approval is looked up when the messages are made; with none,
 * `data-id` is empty.
 */
const approval = (): Words => ({
  msg: {
    text: `<p>材料款的申请提交了，请看<span class="open-approve-details" data-id="${approvals[0]?.id ?? ''}">审批详情</span></p>`,
  },
})

/**
 * Replaces the empty `emoji` list that `say` starts with.
 */
const reactions = [
  { symbol: '👍', userIds: [1003, 1006, 1007, 1009, 1011] },
  { symbol: '🎉', userIds: [1008] },
]

/** What colleagues of the site group have sent. */
export const kindsOfMessages = (): [userId: number, words: Words][] => [
  [1008, picture(photoOf('edge'), '临边洞口.png')],
  [1009, video],
  [1003, voice],
  [1008, checklist],
  [1007, approval()],
  [1008, linked],
  [1006, meeting],
  [1008, chain],
  [1006, vote],
  [1001, { msg: { text: '<p>三号楼主体今天封顶，大家辛苦！</p>' }, emoji: reactions }],
  [1011, sticker],
]
