/** How the simulated device service's program begins; the native one is machine code. */
export const simulatedProgramStart = '#!/usr/bin/env node'

/** The paths under which the simulated device service, on its own port, also stands in for the maker's web services. */
export const simulatedPaths = {
  clock: '/clock',
  weather: '/weather',
  account: '/account',
  pictures: '/pictures',
  pictureFiles: '/pictures/files',
  upgrade: '/upgrade',
  upgradeFiles: '/upgrade/files',
} as const
