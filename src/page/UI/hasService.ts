import type { StartInfo } from '../../contract/desktop.ts'
import { startInfo } from '../desktop.ts'

/** Whether the build has one of the maker's services. What needs it is left out of the pages otherwise. */
export const hasService = (name: keyof StartInfo['services']): boolean => startInfo().services[name]
