/*
 * Checks the account services over HTTP against a real demo server that stores its data in a
 * temporary folder. Most tests sign in or ask for a signed address through the small helpers, then
 * compare the JSON or the status with what the account's scenario promises. The server and its
 * address are shared by all tests, and two tests replace them to prove that data outlives a
 * restart. What a test writes therefore stays for the ones after it, so accounts that are changed
 * here shouldn't be expected in their initial state further down.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { AccountUserSchema } from '../../src/base/schemas/account'
import { describeFaults } from '../../src/base/schemas/parse'
import { AllProfilesSchema, ProfileStrippedSchema } from '../../src/base/schemas/profiles'
import { createDemoServer, type DemoServer } from '../server'
import { signedDocumentAddress } from './documents'

/**
 * Created once and used by every server that the tests start. A restart keeps its data only
 * because the folder stays the same.
 */
const dataFolder = mkdtempSync(join(tmpdir(), 'accounts-'))
/**
 * Both are assigned again after a restart. The helpers read `address` at each call, so they follow
 * the new server without being told.
 */
let operator: DemoServer
let address: string

beforeAll(async () => {
  // Port 0 lets the operating system choose a free port, so the address is known only once
  // `listen` has resolved.
  operator = createDemoServer({ dataFolder })
  ;({ address } = await operator.listen(0))
})

afterAll(async () => {
  // The server is closed before its folder is deleted, so that it can't write there in the
  // meantime.
  await operator.close()
  rmSync(dataFolder, { recursive: true })
})

/**
 * Returns the bare response. `fetch` doesn't reject on a 4xx status, so the tests can check
 * refusals with it.
 */
const post = (path: string, body: unknown) =>
  fetch(`${address}/api/v1/auth/${path}`, { method: 'POST', body: JSON.stringify(body) })
const base64 = (text: string) => Buffer.from(text).toString('base64')

/**
 * The values are sent as base64 and the names as they are: `demo` becomes `ZGVtbw==`. The default
 * password is the initial one of the built-in accounts.
 */
function signIn(username: string, password = 'demo', clientName = 'Demo') {
  const values = { clientName, deploymentName: 'Main', serviceName: 'One', username, password }
  return post('login', Object.fromEntries(Object.entries(values).map(([name, value]) => [name, base64(value)])))
}
const userOf = async (username: string) => (await (await signIn(username)).json()).user
/**
 * Takes the product's id from the response to the sign-in. An account without a product of its own
 * has `p1`, so `p1_product.json` is loaded for it.
 */
const productOf = async (username: string) => {
  const { base_product } = await userOf(username)
  return (await fetch(`${address}/storage/eu/demo-main-one/products/${base_product.product._id}_product.json`)).json()
}
/**
 * `get` and `put` hold the same URL here, since the signature doesn't cover the method.
 */
const addressesOf = async (username: string, fileName: string): Promise<{ get: string; put: string }> =>
  (await post('presigned-url-pair', { bucketName: 'demo-profiles', region: 'eu', fileName, username })).json()
const documentOf = async (username: string, fileName: string) => fetch((await addressesOf(username, fileName)).get)

test('the demo account signs in, with a product and add-ons', async () => {
  const user = await userOf('demo')
  const { success, error } = AccountUserSchema.safeParse(user)
  // Compares a list of faults instead of a boolean, so that a failing test prints what is wrong
  // with the account.
  expect(success ? [] : describeFaults(error!)).toEqual([])
  expect(user.extra_products[0].product.items.bundles.channels).toEqual(['li2'])
  expect(await productOf('demo')).toMatchObject({
    bundles: { movies: ['mo1', 'mo2', 'mo3'] },
    settings: { ip_access: [] },
  })
})

test.each([
  ['expired', { status: 'expired' }],
  ['suspended', { status: 'suspended' }],
  ['cancelled', { status: 'cancelled' }],
  ['pending', { status: 'pending' }],
  ['disabled', { customer: { disabled: true } }],
  ['gone', { deleted: true }],
  ['poor', { wallet: { balance: 2 } }],
])('the account %s has the state after which it is named', async (username, record) => {
  // `toMatchObject` looks only at the fields given, so each row names just the state in which its
  // account differs.
  expect(await userOf(username)).toMatchObject(record)
})

test.each([
  ['notv', { devices: { mediaplayers: { androidtv: false }, phones: { android: true } } }],
  ['abroad', { geolocks: { countries: ['Norway'] } }],
  ['office', { ip_access: [{ ip_address: '198.51.100.20' }] }],
])('the product of the account %s restricts where it can be used', async (username, settings) => {
  expect(await productOf(username)).toMatchObject({ settings })
})

test('wrong credentials and malformed requests are refused', async () => {
  const wrongPassword = await signIn('demo', 'Demo')
  expect([wrongPassword.status, await wrongPassword.json()]).toEqual([401, { error: '' }])
  // `constructor` exists on every plain object by inheritance. It must not be taken for an
  // account, which is why the accounts are looked up with `Object.hasOwn`.
  expect((await signIn('constructor')).status).toBe(401)
  // The right credentials with an unknown client give 400, not 401: the request is refused for its
  // client, not for its password.
  expect((await signIn('demo', 'demo', 'Other')).status).toBe(400)
  expect((await post('login', 'no record')).status).toBe(400)
  expect((await fetch(`${address}/api/v1/auth/login`)).status).toBe(405)
  expect((await post('presigned-url-pair', {})).status).toBe(400)
})

test('each account starts with the documents that its scenario needs', async () => {
  const demo = await (await documentOf('demo', 'profiles_v2.json')).json()
  const anna = await (await documentOf('demo', 'profile_a1.json')).json()
  expect(AllProfilesSchema.safeParse(demo).error).toBeUndefined()
  expect(ProfileStrippedSchema.safeParse(anna).error).toBeUndefined()

  // Device timestamps are in seconds, so the current time is converted before 48 hours are
  // subtracted.
  const recently = Date.now() / 1000 - 48 * 3600
  const devicesOf = async (username: string) =>
    (await (await documentOf(username, 'profiles_v2.json')).json()).devices as { timestamp: number }[]
  expect((await devicesOf('full')).filter(({ timestamp }) => timestamp > recently)).toHaveLength(5)
  expect((await devicesOf('demo')).filter(({ timestamp }) => timestamp > recently)).toHaveLength(0)
  // A missing document is part of this scenario: `fresh` has no profiles until the test further
  // down writes them.
  expect((await documentOf('fresh', 'profiles_v2.json')).status).toBe(404)
  const kicked = await (await documentOf('kicked', 'profiles_v2.json')).json()
  // The flag is added whenever this document is read, so it doesn't depend on what is stored.
  expect(kicked.devices).toEqual([expect.objectContaining({ logout: true })])
})

test.each([
  '/storage/eu/demo-profiles/users/d/e/m/o/profiles_v2.json',
  '/storage/eu/demo-main-one/users/d/e/m/o/profiles_v2.json?t=1',
  '/storage/eu/demo-main-one/users/d/e/m/o/profile_a1.json',
  '/storage/eu/demo-main/users/d/e/m/o/profiles.json',
])('%s can only be read with a signature', async path => {
  // The same path is also requested through the proxy, which must not become a way around the
  // signature.
  const proxiedPath = `/proxy/?url=${encodeURIComponent(address + path)}`
  for (const requestedPath of [path, proxiedPath]) expect((await fetch(address + requestedPath)).status).toBe(403)
})

test('documents are only written with a valid signature, and survive a restart of the server', async () => {
  const { put } = await addressesOf('fresh', 'profiles_v2.json')
  const write = (target: string, body: string) => fetch(target, { method: 'PUT', body })
  // The signature is valid here, so this 400 comes from the check of the body, which takes place
  // before anything is written.
  expect((await write(put, 'no JSON')).status).toBe(400)
  // From here on each request changes one thing about the signed address: its date, its query, the
  // account's folder, the file or the lifetime. Path, date and lifetime are all part of the signed
  // text, so each change makes the signature wrong.
  expect((await write(put.replace(/Date=\d{4}/, 'Date=2020'), '{}')).status).toBe(403)
  expect((await write(put.split('?')[0]!, '{}')).status).toBe(403)
  expect((await write(put.replace('/f/r/e/s/h/', '/d/e/m/o/'), '{}')).status).toBe(403)
  expect((await write(put.replace('profiles_v2', 'profile_a1'), '{}')).status).toBe(403)
  expect((await write(put.replace('Expires=3600', 'Expires=999999'), '{}')).status).toBe(403)
  // The name is checked against a fixed pattern before an address is signed, so a path that leads
  // to another folder gets no signature at all.
  expect((await post('presigned-url', { username: 'fresh', fileName: '../d/e/m/o/messages.json' })).status).toBe(400)
  const proxiedUrl = `${address}/proxy/?url=${encodeURIComponent(put)}`
  const profilesWithAvatarFrom = (origin: string) => ({
    profiles: [{ avatar: `${origin}/content/art/avatar-dusk.svg` }],
  })
  expect((await write(proxiedUrl, JSON.stringify(profilesWithAvatarFrom(address)))).status).toBe(200)

  // Runs beside the first server and reads the same folder. The signing key belongs to the module,
  // so both servers in this process accept the address signed below.
  const nextServer = createDemoServer({ dataFolder })
  const { address: nextAddress } = await nextServer.listen(0)
  const saved = await fetch(signedDocumentAddress(nextAddress, 'fresh', 'profiles_v2.json'))
  // The avatar was saved with the first server's address and must come back with that of the
  // second, because the port in saved URLs is replaced on reading.
  expect(await saved.json()).toEqual(profilesWithAvatarFrom(nextAddress))
  await nextServer.close()
})

test('a wallet pays every order that it covers, and keeps its balance over a restart', async () => {
  const order = async (kind: string, content_id: string) => {
    const body = JSON.stringify({ username: 'twelve', currency: 'EUR', content_id, content_type: 'Channel' })
    const path = `/api/v1/payperview/${kind}?client=Demo&deployment=Main&service=One`
    return (await (await fetch(address + path, { method: 'POST', body })).json()).success
  }
  // Neither of these orders may succeed or cost anything, or the balance at the end would be lower
  // than 2.
  expect([await order('purchase', 'ch6'), await order('rent', 'ch1')]).toEqual([false, false])
  // Sent at the same time, so that orders which overlap can't spend the same credits. The wallet
  // starts with 12 and ends with 2, so the two that succeed cost 10 together and the third isn't
  // covered.
  const results = await Promise.all([1, 2, 3].map(() => order('rent', 'ch6')))
  expect(results.filter(Boolean)).toHaveLength(2)
  await operator.close()
  operator = createDemoServer({ dataFolder })
  ;({ address } = await operator.listen(0))
  expect((await userOf('twelve')).wallet.balance).toBe(2)
})

test('new accounts and passwords survive a restart, and passwords are only stored as digests', async () => {
  const send = (path: string, body: object) =>
    fetch(`${address}/api/v1/${path}`, { method: 'POST', body: JSON.stringify(body) }).then(response => response.json())
  const ann = { cart_id: 'free', email: 'ann@example.org', password: 'geheim' }
  expect(await send('register/register', ann)).toEqual({ success: true })
  // The same address a second time must give an error at the email field.
  expect((await send('register/register', ann)).error.errors.email.message).toBeTruthy()
  // Refused, because its documents would be in the same folder as those of the account `demo`.
  expect((await send('register/register', { ...ann, email: 'd.e.m.o' })).success).toBe(false)
  const reset = { username: 'gracing', code: '123456', password: 'neu' }
  // A wrong code must leave the password as it was, so it is tried before the right one.
  expect(await send('forgot/vanity/reset', { ...reset, code: '111111' })).toEqual({ success: false })
  expect(await send('forgot/vanity/reset', reset)).toEqual({ success: true })

  await operator.close()
  operator = createDemoServer({ dataFolder })
  ;({ address } = await operator.listen(0))
  // Entries without a password fall back to `demo` in `signIn`. For `gracing` this shows that the
  // initial password no longer works after the reset, and for the new account that it never got
  // one.
  const statuses = [['ann@example.org', 'geheim'], ['ann@example.org'], ['gracing', 'neu'], ['gracing']].map(
    async ([username = '', password]) => (await signIn(username, password)).status,
  )
  expect(await Promise.all(statuses)).toEqual([200, 401, 200, 401])
  // Only built-in accounts start with profiles. A registered one has none until the application
  // saves them.
  expect((await documentOf('ann@example.org', 'profiles_v2.json')).status).toBe(404)
  expect(readFileSync(join(dataFolder, 'users', 'passwords.txt'), 'utf8')).not.toMatch(/geheim|neu"/)
})

test('a pairing code can only be confirmed with the password of an account', async () => {
  const getJson = (path: string) => fetch(`${address}/api/v1/auth/${path}`).then(response => response.json())
  const { code } = await getJson('code')
  // Ends with an empty `pass=`, so that each check below appends the password it tries.
  const account = `code=${code}&userid=demo&serviceid=two&pass=`
  // The array is evaluated in order: the ping comes after the failed check and must still find
  // nothing confirmed.
  expect([await getJson(`check?${account}wrong`), await getJson(`ping?code=${code}`)]).toEqual([{ code: 400 }, {}])
  expect(await getJson(`check?${account}demo`)).toEqual({ code: 200 })
  // Once confirmed, the ping hands over the credentials for signing in. The service from the
  // check, `two`, appears as both `appid` and `serviceid`.
  expect(await getJson(`ping?code=${code}`)).toEqual({ userid: 'demo', pass: 'demo', appid: 'two', serviceid: 'two' })
})
