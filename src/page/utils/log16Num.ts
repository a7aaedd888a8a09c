/** Writes bytes to the console, for the diagnosis of device traffic. */
export function log16Num(label: string, bytes: ArrayLike<number> | undefined): void {
  if (bytes) console.log(label, Array.from(bytes, (byte) => `0x${byte.toString(16).padStart(2, '0')}`).join(','))
  else console.error(label, '数据返回为空,数据错误!')
}
