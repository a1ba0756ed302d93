/*
 * The types of the components that a template names without an import: a line for each folder here whose tag is
 * used that way. The type check refuses a tag that it doesn't find. Vant's tags bring their own types.
 */
import type { FunctionalComponent, SVGAttributes } from 'vue'
import type {} from 'vant'

declare module 'vue' {
  interface GlobalComponents {
    /** The Remix icons: <i-ri-add-line />. */
    [icon: `IRi${string}`]: FunctionalComponent<SVGAttributes>
    NoticeCard: typeof import('./NoticeCard/index.vue').default
    PageState: typeof import('./PageState/index.vue').default
  }
}
