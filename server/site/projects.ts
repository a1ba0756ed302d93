/** A construction site. */
export interface Project {
  id: string
  name: string
  /** Its community. */
  commentId: string
  /** Its key on the supervision platform. */
  superviseId: string
  address: string
  /** In GCJ-02, as maps show it. */
  longitude: number
  latitude: number
}

export const projects: Project[] = [
  {
    id: '2001',
    name: '云栖湾三期住宅项目',
    commentId: '3001',
    superviseId: 'KS-2001',
    address: '浙江省杭州市西湖区云栖路108号',
    longitude: 120.0912,
    latitude: 30.1836,
  },
  {
    id: '2002',
    name: '松江科创园二标段地下综合管廊及配套道路工程',
    commentId: '3002',
    superviseId: 'KS-2002',
    address: '浙江省杭州市余杭区松江大道东侧',
    longitude: 119.9874,
    latitude: 30.2791,
  },
  {
    id: '2003',
    name: '北站综合楼',
    // Nobody has founded its community yet.
    commentId: '',
    superviseId: 'KS-2003',
    address: '浙江省杭州市拱墅区北站路6号',
    longitude: 120.1466,
    latitude: 30.3391,
  },
]

/** The firms that build together; the first runs the sites. */
export const firms = {
  contractor: { id: '5001', name: '青禾筑工建设集团有限公司', type: '总包单位' },
  carpenters: { id: '5002', name: '梧桐木作建筑劳务有限公司', type: '劳务分包' },
  fitters: { id: '5003', name: '云雀机电安装有限公司', type: '专业分包' },
  supervisors: { id: '5004', name: '松果工程监理有限公司', type: '监理单位' },
}

/** A project by its id, or by its key on the supervision platform. */
export const projectOf = (id: unknown) =>
  projects.find((project) => [project.id, project.superviseId].includes(String(id)))
