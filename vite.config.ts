import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { codeFetching } from './tools/codeFetching.mjs'
import { iconCode } from './tools/iconCode.mjs'
import { offlineCode } from './tools/offlineCode.mjs'
import { oldEngine } from './tools/oldEngine.mjs'
import { scriptGroups } from './tools/scriptGroups.mjs'

// Pages for working on the application. Tests and `npm run dev` have them, what an operator gets doesn't.
const workbench = [
  'workbench/controls.html',
  ...['rails', 'plain', 'catalogue', 'player'].map(page => `bench/${page}.html`),
]

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [react(), codeFetching(), iconCode(), scriptGroups(), oldEngine(), offlineCode()],
  build: {
    chunkSizeWarningLimit: 900,
    rolldownOptions: {
      input: mode === 'workbench' ? ['index.html', ...workbench] : ['index.html'],
    },
  },
}))
