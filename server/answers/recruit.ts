/*
 * Serves the recruitment pages: job posts and worker profiles, which are saved, changed, listed,
 * marked as favourites, called and deleted in much the same way. Requests are read into a form by
 * readJob or readProfile, stored posts are fetched through found or own, and jobRow or profileRow
 * shapes what goes back. The posts are shared objects changed in place, so a change shows in the
 * next list. The public lists show posts in state '1'; an update puts a post back to '0'.
 */
import type { City, JobForm, JobPost, ProfileForm, WorkerProfile, workType } from '@/utils/api/recruit'
import { GetMobile } from '@/functions/phones'
import { answers, numberOf, refuse, slice, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { companies } from '../site/companies.ts'
import { ageOf, personOf, type Person } from '../site/people.ts'
import {
  addJob,
  addProfile,
  jobs,
  numberFor,
  profiles,
  typeNames,
  type Job,
  type Profile,
} from '../site/recruitment.ts'
import { regionName } from '../site/regions.ts'
import { timeText } from '../site/time.ts'
import { cityTree, workTypes } from '../site/workTypes.ts'

const companyOf = (id: string) => companies.find((company) => company.id === id)

/**
 * Builds what the viewer sees of a job; me matters just for favState. The form is spread first so
 * that the later fields win: workTypes becomes names while the ids move to workTypeValue, as a
 * copy that leaves the stored form alone. The company's job count covers public jobs, and stays
 * undefined when the job has no known company.
 */
function jobRow({ id, form, ownerId, publishState, at, views, savedBy }: Job, me: Person): JobPost {
  const owner = personOf(ownerId)
  const company = companyOf(form.companyId)
  return {
    ...form,
    ...{ id, jobId: id, publishState, viewCount: views },
    workTypes: typeNames(form.workTypes),
    workTypeValue: [...form.workTypes],
    publishTime: timeText(at),
    companyName: company?.name,
    companyJobCount: company && publicJobs().filter((job) => job.form.companyId === company.id).length,
    favState: savedBy.has(me.id) ? 1 : 0,
    avater: owner?.avater,
    userName: owner?.name,
  }
}

/**
 * Follows jobRow, with the owner's personal details added and the view counter sent as
 * contactCount. Lists from the form are copied, so changing a row can't change the stored profile.
 */
function profileRow(
  { id, form, ownerId, publishState, at, views, savedBy }: Profile,
  me: Person,
): WorkerProfile {
  const owner = personOf(ownerId)
  // The activeToday flag comes from the owner's id: 7 gives true, 9 gives false, since 9 divides
  // by 3.
  return {
    ...form,
    ...{ id, positionId: id, publishState, contactCount: views },
    positionTag: [...form.positionTag],
    workTypes: typeNames(form.workTypes),
    workTypeValue: [...form.workTypes],
    pics: [...form.pics],
    publishTime: timeText(at),
    userId: ownerId,
    userName: owner?.name,
    avater: owner?.avater,
    gender: owner?.gender === '1' ? '男' : '女',
    age: owner && ageOf(owner),
    nation: owner?.nation,
    activeToday: numberOf(ownerId) % 3 !== 0,
    favState: savedBy.has(me.id) ? 1 : 0,
  }
}

const publicJobs = () => jobs.filter(({ publishState }) => publishState === '1')
const publicProfiles = () => profiles.filter(({ publishState }) => publishState === '1')

/** The lists tell how many pages there are, not how many rows. */
const pages = <T, R>(rows: readonly T[], { me, body }: Ask, rowOf: (row: T, me: Person) => R) => ({
  record: slice(rows, body).map((row) => rowOf(row, me)),
  totalPage: Math.ceil(rows.length / numberOf(body.pageSize, 20)),
})

/**
 * Ids are compared as text, so a number in a body matches a stored string. It doesn't check the
 * state or the owner; callers that change a post's content must go through own.
 */
const found = <T extends { id: string }>(posts: readonly T[], id: unknown): T =>
  posts.find((post) => post.id === String(id)) ?? refuse('信息不存在或已删除')
/**
 * A missing post and someone else's post are refused with different messages, the missing one
 * first.
 */
const own = <T extends Job | Profile>(posts: readonly T[], id: unknown, me: Person): T => {
  const post = found(posts, id)
  return post.ownerId === me.id ? post : refuse('没有权限')
}

/**
 * Anything that isn't an array counts as an empty list.
 */
const listOf = (value: unknown) => (Array.isArray(value) ? value.map(textOf) : [])
/**
 * The title is the one required field. The type isn't read from the request but follows from the
 * company: '0' with a companyId, '1' without.
 */
function readJob({ body }: Ask): JobForm {
  const text = (name: keyof JobForm) => textOf(body[name])
  if (!text('title')) refuse('请输入标题')
  return {
    ...{ title: text('title'), mobile: text('mobile'), city: text('city'), address: text('address') },
    ...{ longitude: text('longitude'), latitude: text('latitude'), remark: text('remark') },
    ...{
      companyId: text('companyId'),
      type: text('companyId') ? '0' : '1',
      workTypes: listOf(body.workTypes),
    },
  }
}
/**
 * Nothing is required here; fields that aren't lists pass through textOf, and a list field that
 * isn't an array becomes empty.
 */
function readProfile({ body }: Ask): ProfileForm {
  const text = (name: keyof ProfileForm) => textOf(body[name])
  return {
    ...{ city: text('city'), payType: text('payType'), expectedSalary: text('expectedSalary') },
    ...{ remark: text('remark'), projectExperience: text('projectExperience') },
    positionTag: Array.isArray(body.positionTag) ? body.positionTag : [],
    ...{ workTypes: listOf(body.workTypes), pics: listOf(body.pics) },
  }
}

/** What was changed has to be passed again. */
const change = <T extends Job | Profile>(post: T, form: T['form']) =>
  void Object.assign(post, { form, publishState: '0', at: Date.now() })
/**
 * The ids come as a bare list in sent, not in body. Because own refuses a missing or foreign post
 * before splice runs, indexOf can't yield -1, which would cut off the last post. An id given twice
 * is refused the second time.
 */
function remove<T extends Job | Profile>(posts: T[], { me, sent }: Ask) {
  for (const id of listOf(sent)) posts.splice(posts.indexOf(own(posts, id, me)), 1)
}
/**
 * Savers are a set, so saving twice leaves one entry, and the answer is 1 both times.
 */
const save = (post: Job | Profile, me: Person) => (post.savedBy.add(me.id), 1)
/**
 * Gives 1 if the post was saved by this person and 0 if there was nothing to remove.
 */
const drop = (post: Job | Profile, me: Person) => (post.savedBy.delete(me.id) ? 1 : 0)
/**
 * A call counts as a view too. The number travels in msg with data left null, so the answer is
 * built by hand and passed through whole.
 */
const call = (post: Job | Profile, me: Person) => {
  post.views++
  return whole({ code: 200, msg: numberFor(me.id, post.ownerId), data: null })
}

const job = '/app-api/job'
const position = '/app-api/position'

export default answers({
  'GET /app-api/appJobWorkType': ({ query }): ReplyTo<typeof workType> =>
    workTypes.filter(({ name }) => name.includes(textOf(query.workName))),
  [`GET ${position}/getCityList`]: (): ReplyTo<typeof City> => cityTree,

  [`POST ${job}/save`]: (ask) => addJob(ask.me.id, readJob(ask)),
  // The owner check runs before the form is read, and change swaps the whole form: a field left
  // out of the request isn't kept from the old one.
  [`POST ${job}/update`]: (ask) => change(own(jobs, ask.body.id, ask.me), readJob(ask)),
  [`POST ${job}/page`]: (ask) => {
    const { companyId } = ask.body
    // Without a companyId the public jobs of all companies are listed. With 45 of them and a
    // pageSize of 20, totalPage is 3.
    return pages(
      publicJobs().filter(({ form }) => !companyId || form.companyId === companyId),
      ask,
      jobRow,
    )
  },
  [`GET ${job}/info/:id`]: ({ me, params }) => {
    const post = found(jobs, params.id)
    // Counted before the row is built, so viewCount includes this visit.
    post.views++
    return jobRow(post, me)
  },
  [`POST ${job}/managePage`]: (ask) => {
    const state = textOf(ask.body.publishState)
    // The owner sees their posts in whatever state they are, unless one state is asked for.
    return pages(
      jobs.filter((post) => post.ownerId === ask.me.id && (!state || post.publishState === state)),
      ask,
      jobRow,
    )
  },
  // State '3' takes the job out of the public lists without deleting it. The void keeps the
  // assigned '3' from becoming the answer.
  [`GET ${job}/audit`]: ({ me, query }) => void (own(jobs, query.jobId, me).publishState = '3'),
  [`POST ${job}/delete`]: (ask) => remove(jobs, ask),
  [`GET ${job}/privacyNumber`]: ({ me, query }) => call(found(jobs, query.jobId), me),
  'GET /app-api/job-fav/save/:id': ({ me, params }) => save(found(jobs, params.id), me),
  'GET /app-api/job-fav/delete/:id': ({ me, params }) => drop(found(jobs, params.id), me),
  'POST /app-api/job-fav/page': (ask) =>
    pages(
      jobs.filter(({ savedBy }) => savedBy.has(ask.me.id)),
      ask,
      jobRow,
    ),

  [`POST ${position}/save`]: (ask) => addProfile(ask.me.id, readProfile(ask)),
  [`POST ${position}/update`]: (ask) => change(own(profiles, ask.body.id, ask.me), readProfile(ask)),
  [`POST ${position}/page`]: (ask) => pages(publicProfiles(), ask, profileRow),
  // Unlike a job's info, this doesn't raise the counter. The region's name replaces the city's
  // code, or the stored value stays if no name is found, and both city and mobile must follow the
  // spread to override the row.
  [`GET ${position}/info/:id`]: ({ me, params }) => {
    const post = found(profiles, params.id)
    const { mobile } = personOf(post.ownerId) ?? {}
    const city = regionName(post.form.city) ?? post.form.city
    return { ...profileRow(post, me), city, mobile: GetMobile(mobile) }
  },
  [`POST ${position}/myPosition`]: (ask) =>
    pages(
      profiles.filter(({ ownerId }) => ownerId === ask.me.id),
      ask,
      // One's own rows don't say who one is.
      (row, me) => ({ ...profileRow(row, me), userName: undefined, avater: undefined }),
    ),
  [`POST ${position}/delete`]: (ask) => remove(profiles, ask),
  [`GET ${position}/privacyNumber`]: ({ me, query }) => call(found(profiles, query.positionId), me),
  'GET /app-api/appPositionFav/save/:id': ({ me, params }) => save(found(profiles, params.id), me),
  'GET /app-api/appPositionFav/delete/:id': ({ me, params }) => drop(found(profiles, params.id), me),
  'POST /app-api/appPositionFav/page': (ask) =>
    pages(
      profiles.filter(({ savedBy }) => savedBy.has(ask.me.id)),
      ask,
      profileRow,
    ),
})
