import * as z from 'zod'
import type { ServiceError, ServiceFailure, ServiceResult } from '../../contract/cloud.ts'
import { parseJson } from '../parseJson.ts'

/** A whole library of profiles fits many times. */
const largestReply = 32 * 1024 * 1024

export const succeeded = <Data>(data: Data): ServiceResult<Data> => ({ errCode: 0, data })
export const failed = (errCode: ServiceError): ServiceFailure => ({ errCode })

/** The schema of a reply whose payload is of no interest. */
export const nothing = z.unknown().transform(() => undefined)

/** The refusals that the servers word themselves. */
const refusals = new Map<string, ServiceError>([
  ['服务器session错误', 'noLogin'],
  ['session err', 'noLogin'],
  ['remote auth err', 'noLogin'],
  ['the mailbox has been registered', 'mailboxTaken'],
  ['the user name has been registered', 'nameTaken'],
  ['the user name or password is incorrect', 'wrongLogin'],
  ['verification code error', 'wrongCode'],
  ['account does not exist', 'noAccount'],
  ['原密码错误', 'wrongOldPassword'],
  ['验证失败', 'notVerified'],
  ['参数错误', 'wrongParameters'],
  ['密码应大于6位小于25位', 'passwordLength'],
  ['image already exists!', 'knownPicture'],
  ['Record not found', 'notFound'],
])

/** An unknown reason is passed on only as long as it is one plain sentence. */
export function refusal(reason = ''): ServiceFailure {
  const known = reason.includes("dosn't exist") ? 'noMailbox' : refusals.get(reason)
  if (known) return failed(known)
  return /^[^<>{}\p{Cc}]{1,200}$/u.test(reason) ? { errCode: 'refused', errMsg: reason } : failed('refused')
}

export function checked<Data>(data: unknown, schema: z.ZodType<Data>): ServiceResult<Data> {
  const result = schema.safeParse(data)
  if (result.success) return succeeded(result.data)
  console.error('A service sent what does not fit:', z.prettifyError(result.error).slice(0, 300))
  return failed('badAnswer')
}

/** The body of an answer; it is not read beyond `limit` bytes. */
export async function readBody(answer: Response, limit: number, onBytes?: () => void): Promise<ServiceResult<Buffer>> {
  const chunks: Uint8Array[] = []
  let length = 0
  try {
    for await (const chunk of answer.body ?? []) {
      onBytes?.()
      length += chunk.length
      if (length > limit) return failed('badAnswer')
      chunks.push(chunk)
    }
  } catch {
    return failed('noAnswer')
  }
  return succeeded(Buffer.concat(chunks))
}

/**
 * The JSON of an answer. An error status may come with the bare text of a known refusal; with anything else, such as a
 * proxy's page, it means that the service is away.
 */
export async function readReply<Reply>(
  answer: Response | undefined,
  schema: z.ZodType<Reply>,
): Promise<ServiceResult<Reply>> {
  if (!answer) return failed('noAnswer')
  const body = await readBody(answer, largestReply)
  if (body.errCode !== 0) return body
  const text = body.data.toString()
  const reply = checked(parseJson(text), schema)
  return reply.errCode === 0 || answer.ok ? reply : failed(refusals.get(text.trim()) ?? 'noAnswer')
}

const codedReply = z.object({
  code: z.number(),
  err_message: z.string().optional().catch(undefined),
  data: z.unknown().optional(),
})

/** The payload of a service that tells its success by `code` and its refusals by `err_message`. */
export async function codedResult<Data>(
  answer: Response | undefined,
  schema: z.ZodType<Data>,
): Promise<ServiceResult<Data>> {
  const reply = await readReply(answer, codedReply)
  if (reply.errCode !== 0) return reply
  const { code, err_message, data } = reply.data
  return code === 0 && answer?.ok ? checked(data, schema) : refusal(err_message)
}
