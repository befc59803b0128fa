import { buildApplication } from '../tools/prepare.mjs'

// Journeys never run on an outdated build, however they were started.
export default () => buildApplication({ workbench: true })
