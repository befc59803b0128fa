// Starts the server of `npm start` and `npm run dev`, and prints its address.
export const PORT = Number(process.env.PORT || 8080)

/** @param {() => Promise<unknown>} listen */
export async function startServer(listen) {
  try {
    await listen()
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error)
    console.error(/in use/i.test(message) ? `Port ${PORT} is in use. Choose another one with PORT=8081.` : message)
    process.exit(1)
  }
  const address = `http://localhost:${PORT}/`
  console.log(`Velqora is ready at ${address} (browser build: ${address}web/, phone build: ${address}phone/)`)
  console.log('Sign in as demo, with the password demo.')
}
