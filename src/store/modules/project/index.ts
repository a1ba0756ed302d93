import { defineStore } from 'pinia'
import { ref, shallowRef, watch } from 'vue'
import { online } from '@/platform/network'
import { $checkLogin, personal, thisLogin } from '@/session'
import { takeTurn } from '@/start'
import {
  projectDetail,
  projectLoginBy,
  userProject,
  type ProjectDetail,
  type ProjectEntry,
} from '@/utils/api/projects'
import { signInFirst } from '@/utils/request'
import { readProjects, type Project } from './membership'

export type { Project } from './membership'

/** What the server, and `currentProject`, answers for somebody without a project. */
export const noProject = '当前用户没有项目'

/** Nobody has a project before they have proved who they are. */
export const unverified = '用户未实名'

/** Lets whoever asks while an answer is under way wait for the same one, unless somebody else is signed in by now. */
function shared<T>(ask: () => Promise<T>): () => Promise<T> {
  let running: Promise<T> | undefined
  let same = thisLogin()
  return () => {
    if (running && same()) return running
    same = thisLogin()
    return (running = ask().finally(() => (running = undefined)))
  }
}

/**
 * The current project, the person's others, and the way from one to another. Templates read the fields; code that
 * asks a server for something of the project awaits `currentProject()` or `currentDetail()`.
 */
export const useProjectStore = defineStore('project', () => {
  /** At the start, the project of the last run stands until the server has spoken. */
  const current = shallowRef(personal.get<Project>('defaultProject'))
  /** All projects of the person, in the server's order; an empty list once it is known that there are none. */
  const entries = shallowRef(personal.get<readonly ProjectEntry[]>('userProject'))
  const detail = shallowRef(personal.get<ProjectDetail>('projectInfo'))
  /** Why the server could not be asked the last time. */
  const failure = shallowRef<unknown>()
  /** The project that is to become the current one. */
  const switching = ref('')

  let changes = 0
  /** Settles once the server has answered a switch. */
  let moved: Promise<unknown> | undefined
  /** A switch has failed, or only its reply got lost: until the server says it, nobody knows the project. */
  let unsure = false

  async function become(next: Project | undefined) {
    const before = current.value
    current.value = next
    personal.set('defaultProject', next)
    if (before?.projectId === next?.projectId) return
    changes++
    detail.value = undefined
    personal.remove('projectInfo')
    if (before) await takeTurn('projectSwitch')
  }

  async function load(): Promise<void> {
    if (!$checkLogin()) throw signInFirst
    const asked = changes
    failure.value = undefined
    const answer = await userProject({ pageSize: 1 })
      .then(({ data }) => readProjects(data))
      .catch((reason: unknown) => ({ reason, entries: [], current: undefined }))
    // Asked before a switch: that answer says nothing any more.
    if (asked !== changes) return load()
    const reason = 'reason' in answer ? answer.reason : noProject
    if (reason !== noProject && reason !== unverified) throw (failure.value = reason)
    unsure = false
    entries.value = answer.entries
    personal.set('userProject', answer.entries)
    await become(answer.current)
    if (reason === unverified) throw reason
    if (current.value) loadDetail().catch((reason) => console.warn('No project detail:', reason))
  }

  /** Asks the server again for the projects. What is known stands until then, and when that fails. */
  const refresh = shared(load)
  // The app may have been opened in a dead spot, and its first page waits for the project.
  watch(online, (now) => {
    if (now && failure.value !== undefined)
      refresh().catch((reason) => console.warn('Still no projects:', reason))
  })

  async function known(): Promise<Project> {
    await moved
    if (unsure || current.value?.commentId === undefined) {
      await refresh().catch((reason: unknown) => {
        if (unsure || !current.value) throw reason
      })
    }
    if (!current.value) throw noProject
    return current.value
  }

  const loadDetail = shared(async function ask(): Promise<ProjectDetail> {
    const { projectId } = await known()
    const { data } = await projectDetail(projectId)
    if (current.value?.projectId !== projectId) return ask()
    if (!data) throw '没有找到当前项目的资料'
    detail.value = data
    personal.set('projectInfo', data)
    return data
  })

  /** Makes another project current, once the server agrees; rejects with its refusal. */
  async function switchTo(entry: ProjectEntry) {
    if (switching.value || entry.projectId === current.value?.projectId) return
    switching.value = entry.projectId
    let became: Promise<void> | undefined
    let refusal: unknown
    moved = projectLoginBy(entry.projectId).then(
      () => void (became = become(entry)),
      (reason: unknown) => {
        refusal = reason
        unsure = true
        changes++
      },
    )
    try {
      await moved
      // Post, company and community come with the list.
      await Promise.all([became, refresh()])
    } catch (reason) {
      throw refusal ?? reason
    } finally {
      switching.value = ''
    }
    if (refusal && current.value?.projectId !== entry.projectId) throw refusal
  }

  /** The login ends. */
  function forget() {
    current.value = entries.value = detail.value = failure.value = undefined
    switching.value = ''
    unsure = false
    moved = undefined
    changes++
  }

  return { current, entries, detail, failure, switching, refresh, known, loadDetail, switchTo, forget }
})

/**
 * The current project: `const { projectId } = await currentProject()`. Waits while another one is chosen. Rejects with `noProject`, or with the
 * reason why the server could not be asked.
 */
export const currentProject = (): Promise<Project> => useProjectStore().known()

/** What the site platform knows the current project by; rejects like `currentProject`. */
export async function currentDetail(): Promise<ProjectDetail> {
  const project = useProjectStore()
  await project.known()
  return project.detail ?? project.loadDetail()
}
