import { projects } from './projects.ts'

/** A gate that opens for the faces that it knows. */
export interface Gate {
  /** On its type plate; the calls name it so. */
  serial: string
  projectId: string
  name: string
}

const names: Record<string, string[]> = {
  2001: ['西门1号人脸闸机', '西门2号人脸闸机', '东门人脸闸机', '生活区通道人脸识别闸机'],
  2002: ['南门人脸闸机', '北门人脸闸机'],
  2003: ['大门人脸闸机'],
}

export const gates: Gate[] = projects.flatMap(({ id }) =>
  (names[id] ?? []).map((name, at) => ({ serial: `KSG${id}${at + 1}`, projectId: id, name })),
)

export const gatesOf = (projectId: string) => gates.filter((gate) => gate.projectId === projectId)
