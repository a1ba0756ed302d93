/** Scrolls only as far as it takes to show the element. */
export const scrollIntoViewIfNeeded = (element: Element) =>
  element.scrollIntoView({ block: 'nearest', inline: 'nearest' })
