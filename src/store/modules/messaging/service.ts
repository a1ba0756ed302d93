/** Asks the instant-messaging service for one of its lists. Its client, which lies above the stores, says how. */
export type AskService = <T>(call: string, data?: unknown) => Promise<T>

let ask: AskService = () => Promise.reject(new Error('The instant-messaging service has not started.'))

export const askService: AskService = (call, data) => ask(call, data)
export const provideService = (given: AskService) => void (ask = given)
