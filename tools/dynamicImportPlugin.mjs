// Puts src/app/lazyCode/fetchThenImport.ts in the place of the bundler's own helper around `import()`, after which a
// script that once failed to load could never be loaded again.
import { fileURLToPath } from 'node:url'

const HELPER = '\0vite/preload-helper.js'
const OURS = fileURLToPath(new URL('../src/app/lazyCode/fetchThenImport.ts', import.meta.url))
// The bundler calls it by two names. With the second, the import gives a function that gives the module.
const HELPER_CODE = `
import { fetchThenImport } from ${JSON.stringify(OURS)}
export const __vitePreload = fetchThenImport
export const __vitePreloadThunk = (...given) => fetchThenImport(...given).then(module => module?.())`

/** @returns {import('vite').Plugin} */
export const dynamicImportPlugin = () => ({
  name: 'code-fetching',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    build: {
      modulePreload: {
        // It would come with the very scripts that the page names ahead.
        polyfill: false,
        // The bundler doesn't name a script that needs no others.
        resolveDependencies: (file, needed, { hostType }) =>
          hostType === 'js' ? [...new Set([file, ...needed])] : needed,
      },
    },
  }),
  load: id => (id === HELPER ? HELPER_CODE : undefined),
})
