import type { FormField } from '@/utils/api/formConf'

const kinds: Record<string, string> = {
  'image/*': 'png,jpg,jpeg,bmp,gif,webp,psd,svg,tiff',
  'video/*': 'avi,wmv,mpg,mpeg,mov,rm,ram,swf,flv,mp4,wma,rmvb,mkv',
  'audio/*': 'mp3,wav,aif,midi,m4a',
}

/** The kinds of files that a field takes, as an `<input>` lists them. Phones don't know the type of each ending. */
export const acceptOf = ({ accept = '' }: FormField) =>
  accept
    .split(/\s*,\s*/)
    .filter(Boolean)
    .flatMap((kind) => [kind, ...(kinds[kind]?.split(',') ?? [])])
    .map((kind) => (/^\.|\//.test(kind) ? kind : `.${kind}`))
    .join()

const units: Record<string, number> = { KB: 1024, MB: 1024 ** 2, GB: 1024 ** 3 }

/** The most bytes that a file may have. */
export const largestOf = ({ fileSize, sizeUnit = 'MB' }: FormField, otherwise: number) =>
  (fileSize ?? otherwise) * (units[sizeUnit] ?? units.MB!) || Infinity
