import { post, read } from '../request'
import type { ListPage } from './paging'

/* The gates that open for the faces they know, and the commands by which they learn and forget them. */

/** A gate as a command names it. */
export interface GateName {
  equipmentId: string
  equipmentSn: string
}

/** Somebody as a command names them. */
export interface FacePerson {
  userId: string
  userName: string
  picture: string
}

/** One command: one person at one gate. */
export interface GateFaceJob {
  id: string
  userName: string
  status: '待处理' | '处理中' | '处理完成' | '处理失败' | '查询超时'
  /** Why it failed. */
  msg: string
  updateOrDelete: string
  createTime: string
  equipmentName: string
}

interface GateSearch {
  equipmentType: 'Personnel'
  limit: number
  page: number
}

export const gateList = (ask: GateSearch) =>
  read.post<ListPage<{ id: string; equipmentSn: string; equipmentName: string }>>(
    '/project-api/project-equipment/list',
    ask,
  )

export const listEquipmentOnline = (ask: GateSearch) =>
  read.post<ListPage<{ id: string; online: string }> | null>(
    '/project-api/project-equipment/listEquipmentOnline',
    ask,
  )

interface Command {
  equipments: readonly GateName[]
  personnels: readonly FacePerson[]
}

/** Hands faces to gates: one command for each person and gate. */
export const UpGate = (command: Command) =>
  post('/project-api/project-personnel-equipment-access/face-update-batch', { ...command, useUserId: true })

/** Has gates forget faces. */
export const DeleGate = (command: Command) =>
  post('/project-api/project-personnel/face-delete-batch', command)

export interface FaceJobSearch {
  page: number
  limit: number
  /** "0" waits, "1" is under way, "2" is done, "3" failed, "4" got no answer. */
  status: string
  /** All kinds without it. */
  updateOrDelete: '' | 'update' | 'delete'
}

export const reqFaceRecord = (ask: FaceJobSearch) =>
  read.post<ListPage<GateFaceJob>>('/project-api/project-personnel/new-jobs-list', {
    ...ask,
    ...{ equipmentSn: '', userId: '', userName: '' },
    isSuccess: ask.status === '2' ? 'success' : '',
  })

/** Gives a failed command another try. */
export const reqReload = (id: string) => post('/project-api/project-personnel/face-retry', { id })
