export { http, type HttpReply, type HttpRequest } from './http'
export { NoReply } from './failure'
