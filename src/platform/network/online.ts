import { readonly, ref, watch } from 'vue'

const state = ref(navigator.onLine)
for (const event of ['online', 'offline'])
  window.addEventListener(event, () => (state.value = navigator.onLine))

/** Whether the phone has a network at all; a server may still be out of reach. */
export const online = readonly(state)

/** Waits for a network, if there is none. */
export const untilOnline = () =>
  new Promise<void>((resolve) => {
    if (online.value) return resolve()
    const stop = watch(online, () => (stop(), resolve()))
  })
