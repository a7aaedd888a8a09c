import { fromJSON, type PackageDefinition } from '@grpc/proto-loader'
import protobuf from 'protobufjs'
import schema from './driver.proto?raw'

/**
 * The device service's wire schema, for its client and its stand-in: field names as in the schema, enumerations and
 * 64-bit numbers as plain numbers, absent fields at their defaults.
 */
export const driverDefinition: PackageDefinition = fromJSON(protobuf.parse(schema, { keepCase: true }).root.toJSON(), {
  keepCase: true,
  longs: Number,
  enums: Number,
  defaults: true,
})
