import type { Stop } from '../stop.ts'

export default [
  { path: 'pages/staging/index' },
  { path: 'pages/news/index' },
  { path: 'pages/plan/index' },
  { path: 'pages/my/index' },
  { path: 'pages/Enterprise/information', query: { id: '1' } },
] satisfies Stop[]
