// `npm run dev`: the application from its sources, with hot reload, and the demo operator on one address.
import { installPackages, ROOT } from './prepare.mjs'
import { listenAndReport, PORT } from './serve.mjs'

installPackages()
const { createServer } = await import('vite')

/** A changed source of the operator gives a new module, and so a new operator.
 * @type {import('vite').Plugin} */
const demoOperator = {
  name: 'demo-operator',
  configureServer(server) {
    /** @type {unknown} */
    let current
    /** @type {import('../demo/server').DemoServer} */
    let operator
    server.middlewares.use(async (request, response, next) => {
      try {
        const module = await server.ssrLoadModule('/demo/server.ts')
        if (module !== current) operator = module.createDemoServer()
        current = module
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
await listenAndReport(() => server.listen())
