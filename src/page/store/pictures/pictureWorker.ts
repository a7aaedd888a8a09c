/** The thread that decodes, scales and encodes, so that the page goes on answering. */
import { createBirpc } from 'birpc'
import { encodeGif, withRoomFor } from './gifWriter.ts'
import { decodeColours, decodePictures, encodePng } from './imgApi.ts'

const jobs = { decodeColours, decodePictures, encodeGif, encodePng, withRoomFor }
export type PictureJobs = typeof jobs

createBirpc(jobs, {
  post: (answer) => postMessage(answer),
  on: (take) => addEventListener('message', ({ data }) => take(data)),
})
