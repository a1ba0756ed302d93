import { token } from '@/session'
import { baseURL } from '@/settings'
import { sendFile } from '../request'

export interface PhotoPlace {
  /** The main server, unless told otherwise. */
  server?: string
  /** The last one also makes it the face photo of a worker. */
  path?:
    | '/apix/oss/fileUpload'
    | '/apix/oss/zipFileUpload'
    | `/project-api/project-personnel/upload-update-pic/${string}`
  /** Further fields that the server wants beside the photo. */
  fields?: Record<string, string>
}

interface Stored {
  fileUrl?: string
  success?: boolean
}

/** Sends a photo to a server and answers with its address there. It comes as a local path, a `data:` address or a file. */
export async function uploadPhoto(photo: string | Blob, place: PhotoPlace = {}): Promise<string> {
  const { server = baseURL, path = '/apix/oss/fileUpload', fields } = place
  const isData = typeof photo === 'string' && photo.startsWith('data:')
  const file = isData ? await (await fetch(photo)).blob() : photo
  // A photo store takes anybody's, and no record names it yet; a worker's own photo is changed by those only who may.
  const reads = !path.startsWith('/project-api/')
  const headers = reads ? undefined : { 'app-token': token(), token: token() }
  const { data, msg } = await sendFile<Stored | null>({ url: server + path, file, fields, headers, reads })
  if (!data?.fileUrl || data.success === false) throw msg || '上传失败，请重试'
  return data.fileUrl
}
