// Imported before all else: with an older Node.js the packages are installed without the programs that they need.
const [major, minor] = process.versions.node.split('.').map(Number)
if (!((major === 20 && minor >= 19) || (major === 22 && minor >= 12) || major > 22)) {
  console.error(`Node.js ${process.versions.node} is too old: install 20.19 or a later 20, or 22.12 or later.`)
  process.exit(1)
}
// npm has no database for another processor there.
if (process.platform === 'win32' && process.arch !== 'x64') {
  console.error('On Windows this needs Node.js for x64, which runs on ARM computers too.')
  process.exit(1)
}
