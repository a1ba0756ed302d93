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
    BottomBar: typeof import('./BottomBar/index.vue').default
    CameraView: typeof import('./CameraView/index.vue').default
    Card: typeof import('./Card/index.vue').default
    Chips: typeof import('./Chips/index.vue').default
    ComboBox: typeof import('./ComboBox/index.vue').default
    DateBox: typeof import('./DateBox/index.vue').default
    Empty: typeof import('./Empty/index.vue').default
    FormFrame: typeof import('./FormFrame/index.vue').default
    FormRow: typeof import('./FormRow/index.vue').default
    InfoRow: typeof import('./InfoRow/index.vue').default
    Loaded: typeof import('./Loaded/index.vue').default
    Loading: typeof import('./Loading/index.vue').default
    LongPressImageComponent: typeof import('./longPressImageComponent/index.vue').default
    NoticeCard: typeof import('./NoticeCard/index.vue').default
    PagedList: typeof import('./PagedList/index.vue').default
    PageState: typeof import('./PageState/index.vue').default
    PersonPicture: typeof import('./PersonPicture/index.vue').default
    PictureUpload: typeof import('./PictureUpload/index.vue').default
    RegionBox: typeof import('./RegionBox/index.vue').default
    SafeHtml: typeof import('./SafeHtml/index.vue').default
    SelectBox: typeof import('./SelectBox/index.vue').default
    TextBox: typeof import('./TextBox/index.vue').default
    TickTree: typeof import('./TickTree/index.vue').default
    Scrollbar: typeof import('./Scrollbar/index.vue').default
    Tiles: typeof import('./Tiles/index.vue').default
    TimeRange: typeof import('./timeRange/index.vue').default
    UserAvatar: typeof import('./UserAvatar/index.vue').default
    WkTabbar: typeof import('./WkTabbar/index.vue').default
  }
}
