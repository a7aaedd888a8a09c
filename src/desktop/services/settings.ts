/** `SERVICES.json`: the addresses of this build's services. An empty address means that the service is off. */
export interface ServiceSettings {
  /** Any public site: its `Date` header tells the time. */
  clock: string
  weather: { address: string; appid: string; appsecret: string }
  /** Accounts, and shared profiles and macros. */
  account: string
  /** Shared pictures: the requests, and where the files lie. */
  pictures: { address: string; files: string }
  /** New versions: the requests, and where the files lie. */
  upgrade: {
    address: string
    files: string
    /** The maker's Ed25519 key as PEM text. Where it is given, programs are installed only with its signature. */
    publicKey: string
  }
  /** Usage reports, and the nine digits of the account that they go to. */
  analytics: { address: string; account: string }
}
