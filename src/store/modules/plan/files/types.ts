import type { Id } from '../records'

/** A file or folder. What the server sends beyond these fields is kept with it. */
export interface FileRecord {
  /** No number while the server has yet to create it. */
  id: Id
  /** The folder it lies in, 0 at the top. */
  pid?: number
  name?: string
  ext?: string
  type?: string
  size?: number
  userId?: number
  created_id?: number
  share?: number | boolean | null
  /** "plan" when a plan created it. */
  createType?: string | null
  /** 1 to read and write, 0 to read, -1 when no longer shared. */
  permission?: number
  image_url?: string
  image_width?: number
  image_height?: number
  /** A request for the row is running, or its name is being edited. */
  _load?: boolean
  _edit?: boolean
  /** The name as it is being edited. */
  newname?: string
}

/** How far an archive is packed. */
export interface PackProgress {
  name: string
  progress: number
}
