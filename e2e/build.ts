import { buildApplication } from '../tools/prepare.mjs'

// Builds the application before the tests, so that they never use an outdated build, however they are started.
export default () => buildApplication({ workbench: true })
