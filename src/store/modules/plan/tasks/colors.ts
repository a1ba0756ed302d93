/** The colours that tasks and conversations can bear; `primary` is the one that stands out on `color`. */
export const taskColorList = [
  { name: '默认', color: 'default', primary: '' },
  { name: '黄色', color: '#fffae6', primary: '#f2d86d' },
  { name: '蓝色', color: '#e5f5ff', primary: '#51abea' },
  { name: '绿色', color: '#ecffe5', primary: '#73b45c' },
  { name: '粉色', color: '#ffeaee', primary: '#ff819c' },
  { name: '紫色', color: '#f6ecff', primary: '#b583e3' },
  { name: '灰色', color: '#f3f3f3', primary: '#999999' },
] as const
