/*
 * Checks that an answer drawn letter by letter, with each result handed to the next call, has the
 * same blocks as one drawn whole, and that code and stars survive.
 */
import { expect, test } from 'vitest'
import { draw, type Drawn } from './blocks'

const answer = `# 今日安全

- 塔吊正常

- 升降机正常

1. 甲
2. 乙

\`\`\`js
a

b
\`\`\`

| 设备 | 状态 |
| --- | --- |
| 塔吊 | 正常 |

[说明](https://site.example)`

test('a text that grows letter by letter ends as one that came at once', () => {
  let drawn: Drawn | undefined
  for (let length = 1; length <= answer.length; length++) drawn = draw(answer.slice(0, length), drawn)
  expect(drawn?.blocks).toEqual(draw(answer).blocks)
  expect(drawn?.blocks).toHaveLength(6)
})

test('the lines of code keep their numbers, and code that has yet to end says so', () => {
  // The blank second line draws no item, but b keeps number 3, its place in the code.
  expect(draw(answer).blocks[3]).toMatch(/data-line="1".*a.*data-line="3".*b/)
  expect(draw('```\na').isOpen).toBe(true)
  expect(draw(answer).isOpen).toBe(false)
})

test('measures keep their stars', () => {
  expect(draw('**方木** 4*9*300').blocks.join('')).toContain('<strong>方木</strong> 4*9*300')
})
