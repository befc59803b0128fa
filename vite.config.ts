import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { codeSplittingPlugin } from './tools/codeSplittingPlugin.mjs'
import { dynamicImportPlugin } from './tools/dynamicImportPlugin.mjs'
import { iconPathsPlugin } from './tools/iconPathsPlugin.mjs'
import { legacyBrowserPlugin } from './tools/legacyBrowserPlugin.mjs'
import { serviceWorkerPlugin } from './tools/serviceWorkerPlugin.mjs'

// Pages for working on the application, which an operator's build doesn't contain.
const workbench = [
  'workbench/controls.html',
  ...['rails', 'plain', 'catalogue', 'player'].map(page => `bench/${page}.html`),
]

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [
    react(),
    dynamicImportPlugin(),
    iconPathsPlugin(),
    codeSplittingPlugin(),
    legacyBrowserPlugin(),
    serviceWorkerPlugin(),
  ],
  build: {
    // The licences of the bundled packages require that each copy of the application contains their texts.
    license: { fileName: 'licenses.txt' },
    chunkSizeWarningLimit: 900,
    rolldownOptions: {
      input: mode === 'workbench' ? ['index.html', ...workbench] : ['index.html'],
    },
  },
}))
