/** What people wrote into the feedback form, the newest first. */
export const opinions: { text: string; contact: string }[] = []
