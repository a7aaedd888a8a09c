import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

export default defineConfig({
  root: 'src/page',
  base: './',
  plugins: [react()],
  build: {
    emptyOutDir: true,
    target: 'chrome120',
    // The polyfill would be an inline script, which the content policy refuses.
    modulePreload: { polyfill: false },
    // A picture is loaded when it is shown.
    assetsInlineLimit: 0,
    // One sheet keeps the order of its rules, whichever page is opened first.
    cssCodeSplit: false,
    // The licences of what is bundled, the pixel font among it, ask to be handed on with it.
    license: { fileName: 'LICENSES.md' },
    chunkSizeWarningLimit: 700,
    // A slow disk is no news to who starts the application.
    rolldownOptions: { checks: { bundlerTimings: false } },
  },
})
