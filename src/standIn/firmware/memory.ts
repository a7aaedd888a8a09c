/** Named blocks of bytes in hexadecimal, as the state file keeps them. */
export type StoredMemory = Record<string, string>

/** What a device keeps while it is switched off. A block that was never written is absent and reads as its default. */
export class Memory {
  constructor(
    readonly stored: StoredMemory,
    private readonly changed: () => void,
  ) {}

  read(block: string, initial: ArrayLike<number>): Uint8Array {
    const hex = this.stored[block]
    return hex === undefined ? Uint8Array.from(initial) : new Uint8Array(Buffer.from(hex, 'hex'))
  }

  /** Changes a part of a block; bytes past its end are dropped. */
  write(block: string, bytes: Uint8Array, initial: ArrayLike<number>, at = 0): void {
    const content = this.read(block, initial)
    if (at >= content.length) return
    content.set(bytes.subarray(0, content.length - at), at)
    this.stored[block] = Buffer.from(content).toString('hex')
    this.changed()
  }

  /** Back to the factory's content, except for the blocks to keep. */
  reset(keep: string[]): void {
    for (const block of Object.keys(this.stored)) if (!keep.includes(block)) delete this.stored[block]
    this.changed()
  }
}
