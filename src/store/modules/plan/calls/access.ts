import { urlAddParams } from '@/functions/addresses'
import { runStorage } from '@/platform/storage'
import { token } from '@/session'
import { isOurs } from '@/utils/request'
import { state } from '../state'

/** What proves to the plan server who is there: calls, the socket and uploads each show something else. */
export const callHeaders = () => ({ token: token(), 'Client-Type': 'app' })

export const socketToken = () => state.userToken

/** The headers of an upload. The socket's number keeps the server from telling the sender of their own file. */
export const uploadHeaders = () => ({
  token: state.userToken,
  fd: runStorage.text('userWsFd'),
  'Client-Type': 'app',
})

/** The address of a file for somebody who may see it. Messages name files of foreign servers too. */
export const downUrl = (address: string) =>
  isOurs(address) ? urlAddParams(address, { token: state.userToken }) : address

/** The server numbers the sockets. */
export const keepSocketNumber = (fd: number | string) => runStorage.set('userWsFd', String(fd))
