import { inject, provide, type InjectionKey } from 'vue'

/** What the statistics are about: a project, and the days from the first to the last as "YYYY-MM-DD". */
export interface Scope {
  projectId: string
  startTime: string
  endTime: string
}

const key: InjectionKey<Scope> = Symbol('statistics')
export const provideScope = (scope: Scope) => provide(key, scope)
export const inScope = (): Scope => inject(key)!

/** The scope as most calls take it, up to the last second. */
export const toTheSecond = ({ projectId, startTime, endTime }: Scope): Scope => ({
  projectId,
  startTime: `${startTime} 00:00:00`,
  endTime: `${endTime} 23:59:59`,
})
