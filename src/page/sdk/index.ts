import { DBService } from './DBService/index.ts'
import { getCurrentUser, webService } from './webService.ts'

/** What pages ask of the database and of the account server. */
export const ioFunc = { ...DBService, ...webService, getCurrentUser }
