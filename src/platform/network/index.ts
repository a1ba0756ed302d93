/* Requests, transfers and lasting connections. None of them knows a server, or who is signed in. */
export { CalledOff, isCalledOff, isLost, noNetwork, NoReply } from './failure'
export { http, type HttpReply, type HttpRequest } from './http'
export { online, untilOnline } from './online'
export { readBody } from './read'
export { connectAgain, openSocket, type Socket, type SocketEvents } from './socket'
export { byteStream, serverEvents, stream, type ServerEvent } from './stream'
export { download, fetchFile, nameInAddress, upload, type Transfer, type Upload } from './transfer'
