import { readonly, ref } from 'vue'

const state = ref(navigator.onLine)
for (const event of ['online', 'offline'])
  window.addEventListener(event, () => (state.value = navigator.onLine))

/** Whether the phone has a network at all; a server may still be out of reach. */
export const online = readonly(state)
