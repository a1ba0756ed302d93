import { posts } from './posts.ts'
import type { Person } from './people.ts'
import { memberships, projects } from './projects.ts'
import { ago, sinceThen, timeText } from './time.ts'

/** The community of all building sites; whoever opens the app may read it. */
export const everyones = { id: '1', name: '工友之家', typeName: '工地', projectId: '' }

const ofProjects = () =>
  projects
    .filter(({ commentId }) => commentId)
    .map(({ id, commentId, name }) => ({ id: commentId, name, typeName: '项目', projectId: id }))

export type Community = typeof everyones

export const communities = () => [everyones, ...ofProjects()]
export const communityOf = (id: unknown) => communities().find((one) => one.id === String(id))

const membersOf = ({ projectId }: Community) => memberships.filter((one) => one.projectId === projectId)

export const communitiesOf = (person: Person) =>
  ofProjects().filter((one) => membersOf(one).some(({ personId }) => personId === person.id))

/** 0 runs the community, 1 helps with it, 2 is a member; nothing for anybody else. */
export function roleIn(community: Community, person: Person): 0 | 1 | 2 | undefined {
  if (community === everyones) return 2
  const member = membersOf(community).find(({ personId }) => personId === person.id)
  if (!member) return undefined
  return member.postName === '项目经理' ? 0 : member.identityType === '1' ? 1 : 2
}

/** A community as lists and its own page show it. */
export function describe(community: Community) {
  const own = posts.filter(({ communityId }) => communityId === community.id)
  return {
    ...community,
    projectType: community.projectId ? '房屋建筑' : '',
    peopleCount: community.projectId ? membersOf(community).length : 12_846,
    postCount: own.length,
    likeCount: own.reduce((sum, { likes }) => sum + likes.size, 0),
    updateTime: timeText(ago({ days: 186 })),
    dynamic: sinceThen(own.at(-1)?.at ?? ago({ days: 30 })),
  }
}
