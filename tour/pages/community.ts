import { top, type Stop } from '../stop.ts'

const feed = { id: '3001', name: '云栖湾三期住宅项目', peopleCount: '34' }
const everyones = { id: '1', name: '工友之家' }

export default [
  { path: 'pages/circle/index' },
  { path: 'pages/circle/index', as: 'nobody', about: 'signed out' },
  {
    path: 'pages/circle/index',
    about: 'messages',
    steps: async (phone) => {
      await top(phone).getByRole('tab', { name: '消息' }).tap()
      await top(phone).getByText('当前关注').waitFor()
    },
  },
  { path: 'pages/circle/project/project', query: feed },
  { path: 'pages/circle/project/ConstructionSite', query: everyones, as: 'nobody' },
  {
    path: 'pages/circle/project/project',
    query: feed,
    as: 'worker',
    about: 'a post with its answers',
    steps: async (phone) => {
      await top(phone).getByText('今晚八点浇筑').tap()
      await top(phone).getByText('—共12条评论').tap()
      await top(phone).getByText('—显示更多').waitFor()
    },
  },
  { path: 'pages/circle/project/post', query: { id: '3001' } },
  { path: 'pages/circle/message/like' },
  { path: 'pages/circle/message/comment' },
  { path: 'pages/circle/message/interest' },
  { path: 'pages/circle/message/fans' },
  { path: 'pages/my/Post/index' },
  { path: 'pages/my/comment', as: 'worker' },
  { path: 'pages/circle/PersonalHomepage/index', query: { id: '1001' }, about: 'own' },
  { path: 'pages/circle/PersonalHomepage/index', query: { id: '1003' } },
  {
    path: 'pages/circle/PersonalHomepage/index',
    query: { id: '1036' },
    about: 'where they worked',
    steps: (phone) => top(phone).getByRole('tab', { name: '足迹' }).tap(),
  },
] satisfies Stop[]
