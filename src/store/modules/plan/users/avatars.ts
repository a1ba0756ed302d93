import { shallowReactive } from 'vue'
import type { Id } from '../records'

/** The avatars on screen, by their instance. Their people are looked up again when the basic data loads. */
export const avatars = shallowReactive<Record<string, { userid: Id }>>({})
