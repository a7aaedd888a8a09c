import type { Desktop } from '../../src/contract/desktop.ts'

export const ada = { name: 'AdaL', email: 'ada@example.org', password: 'first secret' }

/** Gives a user an account on the simulated server, and logs in. */
export async function signUp({ account }: Desktop, { name, email, password } = ada) {
  await account.userRegister(name, 'female', email, password)
  const login = await account.userLogin(email, password)
  if (login.errCode !== 0) throw new Error(`${name} can't log in: ${login.errCode}`)
  return login.data
}
