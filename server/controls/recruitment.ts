/*
 * Reviews the job posts and profiles whose publishState is '0', and lists the latest numbers given
 * out.
 */
import { refuse } from '../answers.ts'
import type { Control } from '../controls.ts'
import { givenNumbers, jobs, nameOf, profiles, typeNames } from '../site/recruitment.ts'

const waiting = () => [...jobs, ...profiles].filter(({ publishState }) => publishState === '0')

/**
 * Builds the passing and the rejecting control alike; only the words and the state they set
 * differ.
 */
const review = (title: string, button: string, state: '1' | '2'): Control => ({
  title,
  about: '新发布和修改过的信息在这里等待审核。',
  rows: () =>
    waiting().map(({ id, ownerId, form }) => ({
      text: 'title' in form ? form.title : `${typeNames(form.workTypes).join('、')}找活`,
      about: nameOf(ownerId),
      button,
      row: id,
    })),
  act({ row }) {
    // Looks among the waiting posts again, so one that was decided since the page was drawn is
    // refused, not decided twice.
    const post = waiting().find(({ id }) => id === row) ?? refuse('没有这条信息')
    post.publishState = state
    return `${button}了${nameOf(post.ownerId)}的信息`
  },
})

export default [
  review('通过招工和找活', '通过', '1'),
  review('驳回招工和找活', '驳回', '2'),
  {
    title: '隐私号码',
    about: '电脑不能拨号，发出的号码列在这里。',
    rows: () =>
      givenNumbers.slice(0, 5).map(({ number, callerId, ownerId }) => ({
        text: number,
        about: `${nameOf(callerId)} → ${nameOf(ownerId)}`,
      })),
  },
] satisfies Control[]
