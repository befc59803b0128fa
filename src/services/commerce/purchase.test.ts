import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { syncServiceTime } from '../../base/app/clocks/serviceClock'
import { HttpError } from '../../base/app/requests/fetchWithTimeout'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { AllProfiles } from '../../base/schemas/profiles'
import type { PlainObject } from '../../base/schemas/values'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { setOwner } from '../profiles/owner'
import { hasPaidAccess, payperviewStatus } from './entitlements'
import { currentAccountKey } from './pendingPurchase'
import { checkOpenOrders, purchase, settlePendingPurchase } from './purchase'
import type { TransactionReply } from './transaction'
import { refreshWallet } from './wallet'

const world = vi.hoisted(() => ({
  stored: new Map<string, string>(),
  isStorageFull: false,
  balance: 0,
  isAccountReadable: true,
  /** Why the account can't be read. */
  code: 'error_auth_unknown',
  signIns: 0,
  lag: undefined as Promise<void> | undefined,
  /** The accounts' documents on the service, by service and account. */
  documents: new Map<string, AllProfiles>(),
  isDocumentReadable: true,
  afterWrite() {},
  order: vi.fn<() => Promise<TransactionReply>>(),
  /** The time on the service's clock. */
  time: () => Date.UTC(2030, 0, 10) + performance.now(),
}))

vi.mock('../../base/host/stored/storage', () => ({
  browserStorage: {
    get: (key: string) => world.stored.get(key),
    remove: (key: string) => world.stored.delete(key),
    keys: () => [...world.stored.keys()],
    set(key: string, text: string) {
      if (world.isStorageFull) throw new Error('The storage is full')
      world.stored.set(key, text)
    },
  },
}))
vi.mock('../../base/app/texts/texts', () => ({ getTranslation: (key = '') => key }))
vi.mock('../profiles/documents/storedDocuments', () => ({
  isLegacyProfileList: () => false,
  async readAllProfiles(owner: string) {
    if (!world.isDocumentReadable) throw new TypeError('Failed to fetch')
    // A request for a signed URL brings the service's time.
    syncServiceTime(world.time())
    return structuredClone(world.documents.get(accountOf(owner)) ?? { devices: [], profiles: [] })
  },
}))
vi.mock('../profiles/storage/objectStorage', () => ({
  async uploadFile(_: string, document: AllProfiles, owner: string) {
    world.documents.set(accountOf(owner), structuredClone(document))
    world.afterWrite()
  },
}))
vi.mock('./transaction', () => ({ submitTransaction: world.order }))
vi.mock('../account/refreshAccountData', () => ({
  async refreshAccountData(isWanted = () => true) {
    const { balance, isAccountReadable, code, lag } = world
    world.signIns += 1
    await lag
    if (!isAccountReadable) return { code, error: 'error_network' }
    if (isWanted()) takeRecord(balance)
  },
}))

const accountOf = (owner: string) => `${appStore.getState().application.branding?.service}/${owner}`
const documentOfAnna = () => world.documents.get('One/anna') ?? {}
const changeDocument = (parts: object) => world.documents.set('One/anna', { ...documentOfAnna(), ...parts })

function takeRecord(balance = world.balance) {
  authStore.setState({ user: { customer: { billing_currency: 'EUR' }, wallet: { balance } }, walletBalance: balance })
}

function signIn(account: string, service = 'One') {
  appStore.setState(({ application }) => ({ application: { ...application, branding: { service } } }))
  authStore.setState({ userId: account })
  setOwner(account)
  profileStore.getState().setAllProfiles({ devices: [], profiles: [], payperview: {} })
  takeRecord()
}

const film = (_id: string, rule: object = { access_type: 'Hour', access_length: 48 }) =>
  ({
    _id,
    _contentType: 'Movies',
    payperview: { enable: true, rule, currencies: [{ iso3: 'EUR', credits_rented: 4.1, credits_purchased: 12 }] },
  }) as ContentItem
const [one, other] = [film('one'), film('other')]

function charge() {
  world.balance -= 4.1
}
async function succeeds() {
  charge()
  return { success: true, reason: 'ppv_success' }
}
/** The browser has sent the order twice, because the connection was lost before the first response. */
async function refusesAfterCharge() {
  charge()
  return { success: false, reason: 'not_enough_credits' }
}
const isLost = (meanwhile?: () => void) => async () => {
  meanwhile?.()
  throw new TypeError('Failed to fetch')
}

registerAdapters()
deviceStore.setState({ isConnectedToNetwork: true, uniqueId: 'tv' })
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2030, 0, 10) })
  Object.assign(world, { stored: new Map(), isStorageFull: false, balance: 12 })
  Object.assign(world, { isAccountReadable: true, code: 'error_auth_unknown' })
  Object.assign(world, { documents: new Map(), isDocumentReadable: true, afterWrite() {} })
  world.order.mockReset().mockImplementation(succeeds)
  signIn('anna')
})
afterEach(async () => {
  // Lets the background work of the test finish before the next one.
  await vi.advanceTimersByTimeAsync(100_000)
  vi.clearAllTimers()
})

test.each([
  ['rental', 48 * 3600, 7.9],
  ['purchase', 31_536_000_000, 0],
] as const)('a %s that is requested twice at the same time is ordered once', async (kind, seconds, walletBalance) => {
  const outcomes = await Promise.all([purchase(one, kind), purchase(one, kind)])
  expect(outcomes).toMatchObject([{ kind: 'paid' }, { kind: 'paid' }])
  expect(world.order).toHaveBeenCalledOnce()
  const { timePayPerViewStart, timePayPerViewEnd } = payperviewStatus('Movie', 'one')
  expect(timePayPerViewEnd - timePayPerViewStart).toBe(seconds)
  expect(authStore.getState().walletBalance).toBe(walletBalance)
})

test.each(['charged', 'not charged', 'charged late'])(
  'an order that is refused while the account can’t be read stays open until the credits show that it was %s',
  async state => {
    world.order.mockImplementationOnce(async () => {
      world.isAccountReadable = false
      return state === 'charged' ? refusesAfterCharge() : { success: false }
    })
    expect(await purchase(one, 'rental')).toEqual({ kind: 'unconfirmed', text: 'ppv_pending' })
    world.isAccountReadable = true
    const isPaid = state === 'charged'
    expect(await checkOpenOrders(one)).toMatchObject(
      isPaid ? { kind: 'paid' } : { kind: 'open', text: 'ppv_not_charged' },
    )
    if (state === 'charged late') charge()
    expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
    expect(world.order).toHaveBeenCalledTimes(state === 'not charged' ? 2 : 1)
  },
)

test('a rental without an end opens its title, also if an earlier version has stored no end', async () => {
  expect(await purchase(film('one', { access_type: 'year', access_length: 999_999 }), 'rental')).toMatchObject({
    kind: 'paid',
  })
  expect(hasPaidAccess(one)).toBe(true)
  const payperview = { movies: [{ content: other, ppv_start: 1, ppv_end: null }] }
  profileStore.getState().setAllProfiles({ devices: [], payperview })
  expect(hasPaidAccess(other)).toBe(true)
})

test('a series that is bought on its page is recorded without its episodes', async () => {
  const listed = { ...film('s1'), _contentType: 'Series', name: 'Ferry' } as ContentItem
  await contentStore.getState().setBundlesByConfig('Series', { categories: [{ series: [listed] }] })
  const series = { ...listed, seasons: [{ episodes: [{ _id: 'e1' }] }] } as ContentItem
  expect(await purchase(series, 'rental')).toMatchObject({ kind: 'paid' })
  expect(hasPaidAccess(series)).toBe(true)
  const [[bought] = []] = Object.values(
    profileStore.getState().allProfiles?.payperview as Record<string, PlainObject[]>,
  )
  expect(bought).toMatchObject({ content: { _id: 's1', name: 'Ferry' }, access_length: 48 })
  expect(JSON.stringify(bought)).not.toContain('"e1"')
})

test('a refresh shows added credits, but an old response does not replace the balance after an order', async () => {
  world.balance = 20
  await refreshWallet()
  expect(authStore.getState().walletBalance).toBe(20)

  let respond = () => {}
  world.lag = new Promise(resolve => {
    respond = resolve
  })
  const reading = refreshWallet()
  world.lag = undefined
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
  respond()
  await reading
  expect(authStore.getState().walletBalance).toBe(15.9)
})

test.each<[string, object, ContentItem, object]>([
  ['credits that were spent elsewhere', { balance: 4 }, one, { kind: 'insufficient', price: 4.1 }],
  ['a wallet that can’t be read', { isAccountReadable: false }, one, { kind: 'open', text: 'error_network' }],
  ['a device that can’t store the order', { isStorageFull: true }, one, { kind: 'open' }],
  ['a rental without a length', {}, film('one', { access_type: 'day' }), { kind: 'open' }],
  ['a rental in unknown units', {}, film('one', { access_type: 'moon', access_length: 5000 }), { kind: 'open' }],
])('nothing is ordered with %s', async (_, state, item, outcome) => {
  Object.assign(world, state)
  expect(await purchase(item, 'rental')).toMatchObject(outcome)
  expect(world.order).not.toHaveBeenCalled()
})

test('nothing is ordered at a price that the offer hasn’t shown', async () => {
  const [entry] = one.payperview!.currencies!
  const currencies = [entry!, { iso3: 'GBP', credits_rented: 3 }]
  authStore.setState({ user: { customer: { billing_currency: 'GBP' } } })
  const item = { ...one, payperview: { ...one.payperview, currencies } } as ContentItem
  expect(await purchase(item, 'rental')).toEqual({ kind: 'open', text: 'ppv_not_charged' })
  expect(await purchase(item, 'rental')).toMatchObject({ kind: 'paid' })
  expect(world.order).toHaveBeenCalledOnce()
})

test('nothing is ordered at a price that has changed since the offer was opened', async () => {
  const [entry] = one.payperview!.currencies!
  const dearer = { ...one, payperview: { ...one.payperview, currencies: [{ ...entry, credits_rented: 5 }] } }
  await contentStore.getState().setBundlesByConfig('Movies', { categories: [{ movies: [dearer] }] })
  onTestFinished(() => contentStore.getState().reset())
  expect(await purchase(one, 'rental')).toEqual({ kind: 'open', text: 'ppv_not_charged' })
  expect(world.order).not.toHaveBeenCalled()
  expect(await purchase(dearer as ContentItem, 'rental')).toMatchObject({ kind: 'paid' })
})

test('nothing is ordered while the account’s purchases can’t be read: another device may have paid', async () => {
  world.isDocumentReadable = false
  expect(await purchase(one, 'rental')).toEqual({ kind: 'open', text: 'error_outage' })
  expect(world.order).not.toHaveBeenCalled()
  world.isDocumentReadable = true
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
})

test('a refused order unlocks nothing, and can be placed again', async () => {
  world.order.mockResolvedValueOnce({ success: false, reason: 'ppv_refused' })
  expect(await purchase(one, 'rental')).toEqual({ kind: 'refused', text: 'ppv_refused' })
  expect(hasPaidAccess(one)).toBe(false)
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
})

test.each([
  ['no response', isLost(), ''],
  ['an error from a gateway', () => Promise.reject(new HttpError(502)), ' (HTTP 502)'],
])('a title whose order got %s can’t be ordered again, but others can', async (_, respond, statusText) => {
  world.order.mockImplementationOnce(respond)
  expect(await purchase(one, 'rental')).toEqual({ kind: 'unconfirmed', text: `ppv_pending${statusText}` })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'unconfirmed' })
  expect(await purchase(other, 'rental')).toMatchObject({ kind: 'paid' })
  expect(await checkOpenOrders(one)).toMatchObject({ kind: 'unconfirmed' })
  expect(world.order).toHaveBeenCalledTimes(2)

  await vi.advanceTimersByTimeAsync(30_000)
  expect(await checkOpenOrders(one)).toEqual({ kind: 'open', text: 'ppv_not_charged' })
  await vi.advanceTimersByTimeAsync(1000)
  expect(documentOfAnna().openOrders).toEqual([])
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
})

test.each([
  ['a discount', 3, true, 'paid'],
  ['a price that has gone up', 5, true, 'paid'],
  ['credits that were added', -10, false, 'unconfirmed'],
])(
  'after %s, an order without a response neither counts as uncharged nor can be repeated',
  async (_, spentCredits, opens, kind) => {
    world.order.mockImplementationOnce(isLost(() => (world.balance -= spentCredits)))
    await purchase(one, 'rental')
    await vi.advanceTimersByTimeAsync(100_000)
    expect(await checkOpenOrders(one)).toMatchObject({ kind })
    expect(await purchase(one, 'rental')).toMatchObject({ kind })
    expect(hasPaidAccess(one)).toBe(opens)
    // Another title can still be bought.
    expect(await purchase(other, 'rental')).toMatchObject({ kind: 'paid' })
    expect(world.order).toHaveBeenCalledTimes(2)

    await vi.advanceTimersByTimeAsync(30 * 3_600_000)
    expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
    expect(world.order).toHaveBeenCalledTimes(opens ? 2 : 3)
  },
)

test.each([
  ['each', 2, [true, true]],
  // Either of the two may have been charged.
  ['one', 1, [false, false]],
])(
  'if %s of two orders without a response is charged late, a title is only unlocked if its payment is certain',
  async (_, times, opens) => {
    world.order.mockImplementation(isLost())
    await purchase(one, 'rental')
    await purchase(other, 'rental')
    await vi.advanceTimersByTimeAsync(20_000)
    for (let time = 0; time < times; time++) charge()
    await vi.advanceTimersByTimeAsync(200_000)
    expect([hasPaidAccess(one), hasPaidAccess(other)]).toEqual(opens)
  },
)

test.each([
  ['no response', isLost(charge)],
  ['a refusal', refusesAfterCharge],
])(
  'of three orders at the same price, the one that was charged opens its title, although it got %s',
  async (_, respond) => {
    world.order.mockImplementationOnce(isLost()).mockImplementationOnce(respond).mockImplementationOnce(isLost())
    const titles = [one, other, film('third')]
    for (const title of titles) {
      await purchase(title, 'rental')
      await vi.advanceTimersByTimeAsync(1000)
    }
    expect(titles.map(hasPaidAccess)).toEqual([false, true, false])
    await vi.advanceTimersByTimeAsync(20 * 60_000)
    expect(titles.map(hasPaidAccess)).toEqual([false, true, false])
    expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
  },
)

test.each([
  ['set back', -5],
  ['set ahead', 5],
])('an order stays open for the same time if the clock is %s', async (_, years) => {
  world.order.mockImplementationOnce(isLost())
  await purchase(one, 'rental')
  vi.setSystemTime(new Date(2030 + years, 0, 10))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await checkOpenOrders(one)).toMatchObject({ kind: 'unconfirmed' })
  await vi.advanceTimersByTimeAsync(40_000)
  expect(await checkOpenOrders(one)).toMatchObject({ kind: 'open' })
})

test('an order without a response stays unconfirmed until the wallet can be read', async () => {
  world.order.mockImplementationOnce(isLost(() => Object.assign(world, { balance: 7.9, isAccountReadable: false })))
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'unconfirmed' })
  expect(await purchase(other, 'rental')).toEqual({ kind: 'open', text: 'error_network' })
  world.isAccountReadable = true
  await vi.advanceTimersByTimeAsync(10_000)
  expect([hasPaidAccess(one), hasPaidAccess(other), authStore.getState().walletBalance]).toEqual([true, false, 7.9])
  expect(await checkOpenOrders(other)).toEqual({ kind: 'open', text: '' })
  expect(world.order).toHaveBeenCalledOnce()
})

test.each([
  ['refused', async () => ({ success: false }), {}, 4],
  ['lost while the account can’t be read', isLost(), { isAccountReadable: false }, 50],
  ['lost before the password changes', isLost(), { isAccountReadable: false, code: 'error_credentials' }, 1],
])('an order that is %s causes few sign-ins in the next 24 hours', async (_, respond, state, most) => {
  world.order.mockImplementationOnce(respond)
  await purchase(one, 'rental')
  Object.assign(world, { signIns: 0 }, state)
  await vi.advanceTimersByTimeAsync(24 * 3_600_000)
  expect(world.signIns).toBeLessThanOrEqual(most)
})

test.each([
  ['checked at once', 'error_auth_unknown', 1],
  ['not checked with an old password', 'error_credentials', 0],
])('when the network is back, an order without a response is %s', async (_, code, signIns) => {
  world.order.mockImplementationOnce(isLost())
  await purchase(one, 'rental')
  Object.assign(world, { isAccountReadable: false, code })
  await vi.advanceTimersByTimeAsync(600_000)
  world.signIns = 0
  deviceStore.setState({ isConnectedToNetwork: false })
  deviceStore.setState({ isConnectedToNetwork: true })
  await vi.advanceTimersByTimeAsync(100)
  expect(world.signIns).toBe(signIns)
})

test.each([
  ['while the order is open', 1, 1],
  ['after the order has counted as uncharged', 5, 1],
  ['but not after a long time', 60, 2],
])('a late charge unlocks the title without another press, %s', async (_, minutes, orders) => {
  world.order.mockImplementationOnce(isLost())
  await purchase(one, 'rental')
  await vi.advanceTimersByTimeAsync(minutes * 60_000)
  charge()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(hasPaidAccess(one)).toBe(orders === 1)
  await purchase(one, 'rental')
  expect(world.order).toHaveBeenCalledTimes(orders)
})

test.each([
  ['a few seconds', 5, 60],
  ['five minutes', 300, 910],
])('an order that is refused, but charged %s later, unlocks the title', async (_, chargedAfter, unlockedBy) => {
  world.order.mockImplementationOnce(async () => ({ success: false }))
  await purchase(one, 'rental')
  await vi.advanceTimersByTimeAsync(chargedAfter * 1000)
  charge()
  await vi.advanceTimersByTimeAsync((unlockedBy - chargedAfter) * 1000)
  expect(hasPaidAccess(one)).toBe(true)
})

test.each([
  ['bought', succeeds],
  ['refused', async () => ({ success: false })],
])('a late charge still unlocks its title after another title was %s', async (_, respond) => {
  world.order.mockImplementationOnce(isLost()).mockImplementationOnce(respond)
  await purchase(one, 'rental')
  await vi.advanceTimersByTimeAsync(100_000)
  await purchase(other, 'rental')
  expect(world.order).toHaveBeenCalledTimes(2)
  charge()
  await vi.advanceTimersByTimeAsync(120_000)
  expect(hasPaidAccess(one)).toBe(true)
})

/** The record that another device writes after a purchase. */
const boughtElsewhere = (content: ContentItem) => ({
  payperview: { movies: [{ content, transaction_amount: 4.1, ppv_start: 1, ppv_end: 9e9, order_id: 'theirs' }] },
})
const openElsewhere = (item: ContentItem) => ({
  openOrders: [{ id: 'theirs', device: 'phone', end: 9e9, order: { item, kind: 'rental', price: 4.1, credits: 12 } }],
})

test.each([
  ['the same title', one, 'paid'],
  ['another title', other, 'unconfirmed'],
])('credits that were spent on %s on another device are not attributed to this order', async (_, title, kind) => {
  world.order.mockImplementationOnce(isLost())
  await purchase(one, 'rental')
  charge()
  changeDocument(boughtElsewhere(title))
  expect(await checkOpenOrders(one)).toMatchObject({ kind })
  expect(documentOfAnna().payperview).toEqual(boughtElsewhere(title).payperview)
})

test('a title that another device is paying for can’t be ordered here, and the other device’s record unlocks it', async () => {
  changeDocument(openElsewhere(one))
  expect(await purchase(one, 'rental')).toEqual({ kind: 'unconfirmed', text: 'ppv_pending' })
  charge()
  world.documents.set('One/anna', { devices: [], ...boughtElsewhere(one) })
  expect(await checkOpenOrders(one)).toMatchObject({ kind: 'paid' })
  expect(world.order).not.toHaveBeenCalled()
})

test('a payment for a title that another device has ordered again is recorded once', async () => {
  world.order.mockImplementationOnce(isLost(() => Object.assign(world, { isAccountReadable: false })))
  await purchase(one, 'rental')
  await vi.advanceTimersByTimeAsync(100_000)
  changeDocument(openElsewhere(one))
  charge()
  world.isAccountReadable = true
  expect(await checkOpenOrders(one)).toMatchObject({ kind: 'paid' })
  await vi.advanceTimersByTimeAsync(100_000)
  expect(documentOfAnna().payperview).toMatchObject({ movies: [{ order_id: 'theirs' }] })
})

test.each([
  ['has paid', true],
  ['has not paid', false],
])('a device that %s and never comes back blocks its title only for a while', async (_, isCharged) => {
  changeDocument(openElsewhere(one))
  if (isCharged) charge()
  await purchase(one, 'rental')
  await vi.advanceTimersByTimeAsync(90_000)
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
  await vi.advanceTimersByTimeAsync(1000)
  expect(documentOfAnna().openOrders).toEqual([])
  expect(world.order).toHaveBeenCalledTimes(isCharged ? 0 : 1)
})

test('other devices see an order before the service does, even if one of them has just overwritten it', async () => {
  world.afterWrite = () => {
    world.afterWrite = () => {}
    world.documents.delete('One/anna')
  }
  world.order.mockImplementationOnce(async () => {
    expect(documentOfAnna().openOrders).toMatchObject([{ order: { item: { _id: 'one' }, price: 4.1, credits: 12 } }])
    return succeeds()
  })
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
  await vi.advanceTimersByTimeAsync(1000)
  expect(documentOfAnna().openOrders).toEqual([])
})

test('an order that disappears from the account again and again is given up within 30 seconds', async () => {
  let writes = 0
  world.afterWrite = () => void (++writes < 50 && world.documents.delete('One/anna'))
  const order = purchase(one, 'rental')
  await vi.advanceTimersByTimeAsync(30_000)
  expect(await order).toEqual({ kind: 'open', text: 'ppv_not_charged' })
  expect(writes).toBeLessThan(12)
})

test('each of two orders without a response blocks its own title on other devices, and only that', async () => {
  world.order.mockImplementationOnce(isLost()).mockImplementationOnce(isLost())
  await purchase(one, 'rental')
  await purchase(other, 'rental')
  deviceStore.setState({ uniqueId: 'phone' })
  onTestFinished(() => deviceStore.setState({ uniqueId: 'tv' }))
  world.stored = new Map()
  signIn('anna')
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'unconfirmed' })
  expect(await purchase(other, 'rental')).toMatchObject({ kind: 'unconfirmed' })
  expect(await purchase(film('third'), 'rental')).toMatchObject({ kind: 'paid' })
})

test('a payment is recorded once, although the announcement of an order that was never sent arrives late', async () => {
  let announced = {}
  world.afterWrite = () => {
    announced = { openOrders: documentOfAnna().openOrders }
    Object.assign(world, { afterWrite() {}, isAccountReadable: false })
  }
  expect(await purchase(one, 'rental')).toEqual({ kind: 'open', text: 'error_network' })
  world.isAccountReadable = true
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
  await vi.advanceTimersByTimeAsync(1000)
  const records = documentOfAnna().payperview
  // Another device reads the outdated document, and concludes from the credits that the order was charged.
  world.documents.set('One/anna', { devices: [], ...announced })
  deviceStore.setState({ uniqueId: 'phone' })
  onTestFinished(() => deviceStore.setState({ uniqueId: 'tv' }))
  world.stored = new Map()
  signIn('anna')
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
  await vi.advanceTimersByTimeAsync(1000)
  const idsIn = (payperview: unknown) =>
    (payperview as { movies: PlainObject[] }).movies.map(({ order_id }) => order_id)
  expect(idsIn(documentOfAnna().payperview)).toEqual(idsIn(records))
  expect(world.order).toHaveBeenCalledOnce()
})

test('a title that two devices order at the same moment is ordered by one of them', async () => {
  // The other device has read the document before this order was in it.
  world.afterWrite = () => void changeDocument(openElsewhere(one))
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'unconfirmed' })
  expect(world.order).not.toHaveBeenCalled()
})

test('a television that slept before it could send its order never sends it, as other devices consider it to be over', async () => {
  const { time } = world
  onTestFinished(() => void Object.assign(world, { time }))
  world.afterWrite = () => {
    Object.assign(world, { afterWrite() {}, time: () => time() + 3_600_000 })
    vi.setSystemTime(Date.now() + 3_600_000)
  }
  expect(await purchase(one, 'rental')).toEqual({ kind: 'open', text: 'ppv_not_charged' })
  expect(world.order).not.toHaveBeenCalled()
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
})

test('a charge for an order from before a restart unlocks its title', async () => {
  const order = { id: 'x', account: currentAccountKey(), item: one, kind: 'rental', price: 4.1, credits: 12, sentAt: 1 }
  world.stored.set(`pendingPurchases_${currentAccountKey()}`, JSON.stringify([{ ...order, state: 'sent' }]))
  charge()
  await settlePendingPurchase()
  expect(hasPaidAccess(one)).toBe(true)
})

test('an order is not judged by the wallet of another user whose name is in the sign-in form', async () => {
  world.order.mockImplementationOnce(
    isLost(() => {
      authStore.setState({ userId: 'ben' })
      world.balance = 0
    }),
  )
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'unconfirmed' })
})

test.each(['stored', 'still pending on the device'])('a payment from another tab counts when it is %s', async where => {
  if (where !== 'stored')
    world.order.mockImplementationOnce(async () => {
      world.isDocumentReadable = false
      return succeeds()
    })
  await purchase(one, 'rental')
  await vi.advanceTimersByTimeAsync(1000)
  world.isDocumentReadable = true
  // This tab has read the document before the payment.
  signIn('anna')
  expect(await purchase(one, 'rental')).toMatchObject({ kind: 'paid' })
  expect(hasPaidAccess(one)).toBe(true)
  expect(world.order).toHaveBeenCalledOnce()
})

test.each([
  ['ben', 'One'],
  ['anna', 'Two'],
])(
  'a payment that is confirmed after a change to the account "%s" of the service "%s" counts for the account that has paid',
  async (account, service) => {
    world.order.mockImplementationOnce(async () => {
      signIn(account, service)
      return { success: true }
    })
    await purchase(one, 'rental')
    await settlePendingPurchase()
    expect([hasPaidAccess(one), authStore.getState().walletBalance]).toEqual([false, 12])
    signIn('anna')
    await settlePendingPurchase()
    expect(hasPaidAccess(one)).toBe(true)
  },
)
