import type { ProjectEntry, UserProjects } from '@/utils/api/projects'

/** The project that the person works in. */
export interface Project extends ProjectEntry {
  /** The project's community: empty when it has none, absent until the server has said so. */
  commentId?: string
  /** The person's post and company there. */
  postName?: string
  projectCompanyName?: string
}

/** Ids and roles arrive as numbers or as texts. */
const inTexts = (entry: ProjectEntry): ProjectEntry => ({
  ...entry,
  projectId: String(entry.projectId),
  identityType: String(entry.identityType),
})

/** Reads the person's projects and which of them is current. There is none only when there are no projects. */
export function readProjects(projects: UserProjects | null) {
  const { defaultProject, userProject } = projects ?? {}
  const entries = (userProject ?? []).map(inTexts)
  const entry = entries.find(({ projectId }) => projectId === String(defaultProject?.id))
  // Without its entry, what the server says of its own choice belongs to no project of the person.
  const current: Project | undefined =
    entry && defaultProject
      ? {
          ...entry,
          commentId: String(defaultProject.commentId ?? entry.commentId ?? ''),
          postName: defaultProject.postName,
          projectCompanyName: defaultProject.projectCompanyName,
        }
      : entries[0] && { ...entries[0], commentId: String(entries[0].commentId ?? '') }
  return { entries, current }
}
