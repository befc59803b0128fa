import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

// Pages for working on the application. Tests and `npm run dev` have them, what an operator gets doesn't.
const workbench = [
  'workbench/controls.html',
  'bench/rails.html',
  'bench/plain.html',
  'bench/catalogue.html',
  'e2e/signedIn/index.html',
]

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [react()],
  build: {
    target: 'chrome94',
    chunkSizeWarningLimit: 700,
    rolldownOptions: { input: mode === 'workbench' ? ['index.html', ...workbench] : ['index.html'] },
  },
}))
