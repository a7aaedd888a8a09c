import * as z from 'zod'

const appVersion = z.string().regex(/^\d{1,9}(\.\d{1,9}){0,5}$/)
/** Empty where every application will do. */
const lowestAppVersion = appVersion.or(z.literal('')).default('')

/** Under the address of the files. */
const filePath = z.string().regex(/^\P{C}{1,1000}$/u)

export const appVersionReply = z.object({
  version_str: appVersion,
  lowest_version_str: lowestAppVersion,
  file_path: filePath,
})

export const fwVersionReply = z.object({
  /** As "v105" or "v105_oledv1a_mledv3". */
  version_str: z.string().regex(/^[\w.-]{1,100}$/),
  lowest_app_version_str: lowestAppVersion,
  file_path: filePath,
})

export const vexVersionReply = z.object({
  /** It becomes part of a file name. */
  vex_driver_version_str: z
    .string()
    .toLowerCase()
    .regex(/^v\d{1,9}$/),
  file_path: filePath,
})
