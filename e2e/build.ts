import { buildApplication } from '../tools/prepare.mjs'

// Builds the application before the tests, so that they don't use an outdated build.
export default () => buildApplication({ workbench: true })
