import type { InjectionKey } from 'vue'
import type { Surroundings } from '@/components/Qv/kinds'
import type { OpenForm } from './form'

/** The open form, for the fields on its screen. */
export const openFormKey: InjectionKey<OpenForm> = Symbol('open form')

/** The record that is read, for its fields. */
export const recordKey: InjectionKey<{ around: Surroundings; labelSuffix: string }> = Symbol('record')
