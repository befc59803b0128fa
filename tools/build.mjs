// `npm run build`: builds the application as static files for an operator's web server.
import { buildApplication, installPackages } from './prepare.mjs'

installPackages()
await buildApplication()
console.log('The application is in dist/')
