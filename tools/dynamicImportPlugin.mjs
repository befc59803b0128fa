// Replaces the bundler's helper around `import()` by src/base/app/lazyCode/fetchThenImport.ts. With the bundler's
// helper, Chromium couldn't load a script again after a failure.
import { fileURLToPath } from 'node:url'

const HELPER = '\0vite/preload-helper.js'
const REPLACEMENT = fileURLToPath(new URL('../src/base/app/lazyCode/fetchThenImport.ts', import.meta.url))
// The bundler calls the helper by two names. With the second one, the import returns a function that returns the
// module.
const HELPER_CODE = `
import { fetchThenImport } from ${JSON.stringify(REPLACEMENT)}
export const __vitePreload = fetchThenImport
export const __vitePreloadThunk = (...given) => fetchThenImport(...given).then(module => module?.())`

/** @returns {import('vite').Plugin} */
export const dynamicImportPlugin = () => ({
  name: 'dynamic-import',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    build: {
      modulePreload: {
        // The bundler's polyfill for `modulepreload` loads together with the first scripts, which is too late to
        // preload them.
        polyfill: false,
        // Adds the script itself, which the bundler leaves out if the script has no dependencies.
        resolveDependencies: (file, needed, { hostType }) =>
          hostType === 'js' ? [...new Set([file, ...needed])] : needed,
      },
    },
  }),
  load: id => (id === HELPER ? HELPER_CODE : undefined),
})
