/** What a text must look like to be taken as input. */
export const regexp = {
  email:
    /^(([^<>()[\]\\.,;:\s@"]+(\.[^<>()[\]\\.,;:\s@"]+)*)|(".+"))@((\[\d{1,3}\.\d{1,3}\.\d{1,3}\.\d{1,3}\])|(([a-zA-Z\-0-9]+\.)+[a-zA-Z]{2,}))$/,
  register_email: /^[A-Za-z0-9]+[A-Za-z0-9\-._ |]+@[A-Za-z0-9_-]+(\.[A-Za-z0-9_-]+)+$/,
  /** Characters that take the wide or the narrow column when a text is drawn into a screen picture. */
  charLarge: /[A-Z0-9]/,
  charSmall: /[a-z0-9]/,
  /** 4 to 20 characters, an emoji being one, without white space. */
  usernameReg: (name: string): boolean => /^\S{4,20}$/u.test(name),
}
