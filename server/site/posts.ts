/*
 * Keeps the posts of the communities and their comments in two arrays in memory, and fills both
 * while the module loads. New entries go through publish and comment, which add defaults, give an
 * id and append. The order at load matters: posts come first, then short replies to those that
 * passed, then one long thread below a post that is found by its text. A comment holds the post
 * object itself, so lookups by post depend on identity.
 */
import { people, personOf, type Person } from './people.ts'
import { photoOf } from './photos.ts'
import { ago } from './time.ts'

export interface Post {
  id: string
  communityId: string
  author: Person
  content: string
  pictures: readonly string[]
  pinned: boolean
  at: number
  /**
   * A set of person objects, so a second like by the same person changes nothing.
   */
  likes: Set<Person>
  /** "0" was refused, "1" has passed; one without a result is still with the reviewer. */
  review?: '0' | '1'
}

export interface Comment {
  id: string
  post: Post
  author: Person
  content: string
  at: number
  /** The comment that it stands below, and whom it answers. */
  parent?: Comment
  to?: Person
  likes: Set<Person>
}

/** The newest last. */
export const posts: Post[] = []
export const comments: Comment[] = []

/**
 * One counter serves posts and comments, so their ids never clash; the first one given is 9001.
 */
let lastId = 9000

/**
 * The caller's values override the defaults, even one given as undefined. An id passed in is
 * ignored, because the new one is written last.
 */
export function publish(post: Pick<Post, 'communityId' | 'author' | 'content'> & Partial<Post>): Post {
  const full: Post = {
    pictures: [],
    pinned: false,
    at: Date.now(),
    likes: new Set(),
    review: '1',
    ...post,
    id: String(++lastId),
  }
  posts.push(full)
  return full
}

export function comment(said: Pick<Comment, 'post' | 'author' | 'content'> & Partial<Comment>): Comment {
  const full: Comment = { at: Date.now(), likes: new Set(), ...said, id: String(++lastId) }
  comments.push(full)
  return full
}

/** Only its author sees what was refused. */
export const isPublic = ({ review }: Post) => review !== '0'
export const postOf = (id: unknown) => posts.find((post) => post.id === String(id))
export const commentOf = (id: unknown) => comments.find((one) => one.id === String(id))
export const commentsOn = (post: Post) => comments.filter((one) => one.post === post)

export function removePost(post: Post) {
  posts.splice(posts.indexOf(post), 1)
  // commentsOn returns an array of its own, so removing from comments inside the loop skips none.
  for (const one of commentsOn(post)) comments.splice(comments.indexOf(one), 1)
}

/* What stood there when the site opened. */

const crowd = (count: number, from: number) =>
  new Set(
    Array.from({ length: count }, (_, at) => people[(from + at * 5) % people.length]).filter((one) => !!one),
  )

type Told = [
  communityId: string,
  author: number,
  days: number,
  content: string,
  pictures: string[],
  likes: number,
]

const told: Told[] = [
  [
    '3001',
    1001,
    27,
    '项目部公告：进入施工现场必须佩戴安全帽、穿反光衣，未通过三级教育的人员不得上岗。',
    [photoOf('site', 3)],
    31,
  ],
  [
    '3001',
    1027,
    21,
    '外架搭到十二层，今天风小，干得顺。',
    [photoOf('scaffold', 4), photoOf('scaffold', 7)],
    9,
  ],
  [
    '3001',
    1016,
    16,
    '本周材料进场计划：钢筋 32 吨、加气块 180 立方、模板 1200 张，请各班组提前腾出堆场。',
    [photoOf('materials', 5)],
    6,
  ],
  ['3001', 1012, 11, '配电箱随手关门！今天又查到两处敞开的，下次直接停电整改。', [photoOf('box', 2)], 14],
  [
    '3001',
    1010,
    7,
    '3号楼八层剪力墙发现一条竖向裂缝，宽 0.2 毫米，已安排观测和修补。',
    [photoOf('crack', 1), photoOf('crack', 6)],
    4,
  ],
  ['3001', 1036, 4, '第一次在高层做木工活，师傅们教得很细，谢谢大家！', [], 22],
  [
    '3001',
    1003,
    2,
    '九层顶板模板支完，请验收。',
    [photoOf('rebar', 2), photoOf('rebar', 5), photoOf('pour', 3)],
    12,
  ],
  ['3001', 1006, 0, '今晚八点浇筑九层顶板，夜班人员七点半在西门集合，注意保暖。', [photoOf('pour', 1)], 8],
  ['3002', 1007, 5, '管廊东段防水完成闭水试验，24 小时无渗漏。', [photoOf('site', 6)], 5],
  ['1', 1011, 9, '干了三十年木工，手艺想传下去。有想学的年轻人吗？', [photoOf('materials', 1)], 34],
  [
    '1',
    1021,
    3,
    '塔吊司机的一天：六点早检，七点起吊，午饭有人送上来。',
    [photoOf('site', 1), photoOf('site', 2)],
    28,
  ],
  ['1', 1030, 1, '有没有靠谱的劳保鞋推荐？钢筋堆里走一天，鞋底磨得太快。', [], 7],
]
/** What the teams reported in the weeks before. */
const reports: [author: number, content: string, ...pictures: string[]][] = [
  [1012, '外架连墙件复查完毕，缺的三处已补齐。', photoOf('scaffold', 2)],
  [1016, '钢筋进场，请质量员来取样。', photoOf('materials', 2)],
  [1027, '西侧临边防护已恢复，可以通行。', photoOf('site', 5)],
  [1021, '塔吊保养，上午停吊两小时。'],
  [1024, '二层配电箱换了新锁，钥匙在电工那里。', photoOf('box', 4)],
  [1022, '样板墙砌好了，灰缝饱满，大家来看看。', photoOf('crack', 3)],
]
/**
 * Three rounds of the six reports, a day apart: 46 gives days 46 to 41, and the last round ends at
 * 29, still older than the oldest entry of told at 27.
 */
const earlier = [46, 40, 34].flatMap((days) =>
  reports.map(([author, content, ...pictures], at): Told => [
    '3001',
    author,
    days - at,
    content,
    pictures,
    at * 2,
  ]),
)
// Entries whose author isn't found are left out. An age of 27 days is what pins a post, and the
// age also sets where crowd starts to pick.
for (const [communityId, author, days, content, pictures, likes] of [...earlier, ...told]) {
  const person = personOf(author)
  if (person)
    publish({
      communityId,
      author: person,
      content,
      pictures,
      pinned: days === 27,
      at: ago({ days, hours: 3 }),
      likes: crowd(likes, days),
    })
}

const manager = personOf(1001)
const own = { communityId: '3001', pictures: [] }
if (manager) {
  publish({
    ...own,
    author: manager,
    content: '低价转让二手钢管，联系我。',
    at: ago({ hours: 30 }),
    review: '0',
  })
  // The explicit undefined replaces the default "1", so this post waits for its review; left out,
  // it would count as passed. isPublic hides only "0" and lets it through.
  publish({
    ...own,
    author: manager,
    content: '周六安全演练，九点在东门集合。',
    at: ago({ minutes: 12 }),
    review: undefined,
  })
}

const replies = [
  '辛苦了！',
  '收到。',
  '注意安全。',
  '照片拍得清楚，点赞。',
  '我们班组也去看看。',
  '明天一起处理。',
]
posts.forEach((post, place) => {
  if (post.review !== '1') return
  // Gives 1 to 14 comments, fixed by the post's place: place 0 gets 1 + 6 = 7, place 10 gets 1 +
  // 56 % 14 = 1.
  for (let at = 0; at < 1 + ((place * 5 + 6) % 14); at++) {
    const author = people[(place * 3 + at * 7 + 5) % people.length] as Person
    const content = replies[(place + at) % replies.length] ?? ''
    const parent = comment({ post, author, content, at: post.at + at * 900_000, likes: crowd(at % 3, at) })
    // The post's author answers the comments at 1, 5, 9 and 13 after five minutes. The next
    // comment comes after fifteen, so times within a post keep rising.
    if (at % 4 === 1)
      comment({ post, author: post.author, content: '谢谢！', parent, to: author, at: parent.at + 300_000 })
  }
})

/**
 * Found by how its text begins: if that wording changes in told, the thread below is silently left
 * out.
 */
const latest = posts.find(({ content }) => content.startsWith('今晚八点浇筑'))
const question = people.find(({ id }) => id === '1036')
if (latest && question) {
  const at = latest.at + 600_000
  const parent = comment({ post: latest, author: question, content: '夜班的宵夜在哪里领？', at })
  const answers =
    '食堂一楼。|十点以后开始。|带工牌。|我帮班组一起领。|还有姜汤。|西门也有一个点。|别排队太早。|收到！|素的有吗？|有的。|谢谢师傅们。|明天见。'
  answers.split('|').forEach((content, place) => {
    // The index runs 5, 9, 1 and starts again, so three people write the twelve answers.
    const author = people[(place * 4 + 5) % 12] as Person
    comment({ post: latest, author, content, parent, to: question, at: at + (place + 1) * 120_000 })
  })
}
