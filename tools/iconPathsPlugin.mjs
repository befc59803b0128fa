// Reduces each icon to its size and its path, because the remaining code of the icon set would only make the scripts
// larger.
import { createRequire } from 'node:module'

const require = createRequire(import.meta.url)
const ICON = /@fortawesome\/free-\w+-svg-icons\/(fa\w+)\.js$/

/** @returns {import('vite').Plugin} */
export const iconPathsPlugin = () => ({
  name: 'icon-paths',
  apply: 'build',
  transform: {
    filter: { id: ICON },
    handler(_, id) {
      const name = ICON.exec(id)?.[1]
      if (!name) return
      const [width, height, , , path] = require(id)[name].icon
      return { code: `export const ${name} = ${JSON.stringify({ icon: [width, height, 0, 0, path] })}`, map: null }
    },
  },
})
