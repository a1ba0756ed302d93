/*
 * Builds the list of communities from the projects on every call, with one fixed community ahead
 * of them, and answers who plays which part in one. An empty projectId marks the fixed community,
 * while the others lead through theirs to memberships, settings and applications. The counts for
 * display are worked out anew from posts and members, so nothing here has to be kept up to date.
 */
import { settingsOf } from './communitySettings.ts'
import { waitingFor } from './joinApplications.ts'
import { isPublic, posts } from './posts.ts'
import type { Person } from './people.ts'
import { membershipIn, membersOf } from './memberships.ts'
import { projects } from './projects.ts'
import { ago, sinceThen, timeText } from './time.ts'

/** The community of all building sites; whoever opens the app may read it. */
export const everyones = { id: '1', name: '工友之家', typeName: '工地', projectId: '' }

/**
 * A community's id is the project's commentId, not the project's own id, which travels along as
 * projectId. Projects without a commentId have no community.
 */
const ofProjects = () =>
  projects
    .filter(({ commentId }) => commentId)
    .map(({ id, commentId, name }) => ({ id: commentId, name, typeName: '项目', projectId: id }))

export type Community = typeof everyones

export const communities = () => [everyones, ...ofProjects()]
/**
 * Ids are compared as text, so 1 finds the same community as '1'. Project communities are new
 * objects on each call: compare them by id, not by identity.
 */
export const communityOf = (id: unknown) => communities().find((one) => one.id === String(id))

export const communitiesOf = (person: Person) =>
  ofProjects().filter(({ projectId }) => membershipIn(projectId, person))

/** 0 owns the community, 1 administers it, 2 is a member; nothing for anybody else. */
export const roleIn = (community: Community, person: Person) =>
  community === everyones ? 2 : membershipIn(community.projectId, person)?.role

/**
 * Worked out once when the module loads, so each community shows the same time until the server
 * restarts.
 */
const foundedAt = timeText(ago({ days: 186 }))

/** A community as lists and its own page show it. */
export function describe(community: Community) {
  // Keeps the order of the posts, because the last one left here dates the latest activity below.
  const own = posts.filter((post) => post.communityId === community.id && isPublic(post))
  return {
    ...community,
    needApply: settingsOf(community.projectId).needApply,
    applyCount: waitingFor(community.projectId).length,
    projectType: community.projectId ? '房屋建筑' : '',
    peopleCount: community.projectId ? membersOf(community.projectId).length : 12_846,
    postCount: own.length,
    likeCount: own.reduce((sum, { likes }) => sum + likes.size, 0),
    updateTime: foundedAt,
    dynamic: sinceThen(own.at(-1)?.at ?? ago({ days: 30 })),
  }
}
