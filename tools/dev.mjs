// `npm run dev`: serves the application from its sources, with hot reload, and the demo operator at the same address.
import { installPackages, ROOT } from './prepare.mjs'
import { PORT, startServer } from './serve.mjs'

installPackages()
const { createServer } = await import('vite')

/** Creates a new operator whenever its sources have changed.
 * @type {import('vite').Plugin} */
const demoOperator = {
  name: 'demo-operator',
  configureServer(server) {
    /** @type {unknown} */
    let loadedModule
    /** @type {import('../demo/server').DemoServer} */
    let operator
    server.middlewares.use(async (request, response, next) => {
      try {
        const module = await server.ssrLoadModule('/demo/server.ts')
        if (module !== loadedModule) operator = module.createDemoServer()
        loadedModule = module
        if (!(await operator.handle(request, response))) next()
      } catch (error) {
        next(error)
      }
    })
  },
}

const server = await createServer({
  root: ROOT,
  plugins: [demoOperator],
  server: { port: PORT, strictPort: true },
})
await startServer(() => server.listen())
