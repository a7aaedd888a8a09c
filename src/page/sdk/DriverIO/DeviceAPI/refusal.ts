/** Why a device can't do what was asked, in words for the user. Every other error of a device is for the log. */
export class DeviceRefusal extends Error {}
