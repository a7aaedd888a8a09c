import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

export default defineConfig({
  root: 'src/page',
  base: './',
  plugins: [react()],
  build: {
    outDir: '../../dist/page',
    emptyOutDir: true,
    target: 'chrome120',
    // The polyfill would be an inline script, which the content policy refuses.
    modulePreload: { polyfill: false },
    // The page comes from the same machine.
    chunkSizeWarningLimit: 5000,
  },
})
