// `npm start`: serves the built application and the demo operator at the same address.
import { buildApplication, DIST, installPackages, ROOT } from './prepare.mjs'
import { PORT, startServer } from './serve.mjs'

installPackages()
await buildApplication()

const { runnerImport } = await import('vite')
const { module } = await runnerImport('./demo/server.ts', { root: ROOT, configFile: false, logLevel: 'error' })
const operator = module.createDemoServer({ dist: DIST })
await startServer(() => operator.listen(PORT))
