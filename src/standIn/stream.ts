import { type handleServerStreamingCall, type ServerWritableStream, status } from '@grpc/grpc-js'

type Call<Message> = ServerWritableStream<unknown, Message>

/** The open calls of one stream, all of which get every message. */
export class Stream<Message> {
  private readonly calls = new Set<Call<Message>>()

  get isOpen(): boolean {
    return this.calls.size > 0
  }

  /** The method's handler; a new call gets the message of `first` at once. */
  open(first?: () => Message): handleServerStreamingCall<unknown, Message> {
    return (call) => {
      this.calls.add(call)
      call.on('cancelled', () => this.calls.delete(call))
      call.on('close', () => this.calls.delete(call))
      if (first) call.write(first())
    }
  }

  send(message: Message): void {
    for (const call of this.calls) call.write(message)
  }

  break(): void {
    for (const call of this.calls) call.emit('error', { code: status.UNAVAILABLE, details: 'Broken off on order.' })
    this.calls.clear()
  }
}
