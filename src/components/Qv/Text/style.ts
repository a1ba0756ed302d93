import type { FormField } from '@/utils/api/formConf'

/** The designer's style of a text. Its sizes are pixels of a screen 375 wide. */
export const styleOf = ({ textStyle = {} }: FormField) =>
  Object.fromEntries(
    Object.entries(textStyle).map(([name, value]) => {
      const size = /^(font-?size|line-?height)$/i.test(name) && Number.parseFloat(String(value))
      return [name, size ? `calc(${size * 2} * var(--rpx))` : value]
    }),
  )
