import type { Directive } from 'vue'

/**
 * `v-focus` puts the cursor into a field as it appears. A browser heeds `autofocus` only once, and not while the button
 * that was tapped has the focus.
 */
export const vFocus: Directive<HTMLElement> = {
  mounted: (element) =>
    (element.matches('input, textarea')
      ? element
      : element.querySelector<HTMLElement>('input, textarea')
    )?.focus(),
}
