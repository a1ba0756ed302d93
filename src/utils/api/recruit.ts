import { get } from '../request'

/** A group, a sub-group or a work type of recruitment: three levels. */
export interface WorkTypeNode {
  id: string
  name: string
  children?: WorkTypeNode[] | null
}

export const workType = (workName = '') => get<WorkTypeNode[]>('/app-api/appJobWorkType', { workName })

export interface CityNode {
  id: string
  name: string
  children?: CityNode[] | null
}

/** Where people look for work: the cities below their provinces. */
export const City = () => get<CityNode[]>('/app-api/position/getCityList')
