// The application as its viewers know it, but the demo account signs in by itself, in place of the start flow.
// /e2e/signedIn/index.html?screen=Movies opens that page, Home if none is named. From there #Series leads on, as the menu does.
import '../../src/shell/main'
import { getGlobals } from '../../src/app/globals'
import { getCorrectStoragePrefixForFiles } from '../../src/app/items/storagePrefix'
import { Navigation } from '../../src/app/routes/navigation'
import { appStore } from '../../src/app/stores/appStore'
import { authStore } from '../../src/app/stores/authStore'
import { contentStore } from '../../src/app/stores/contentStore'
import { epgStore } from '../../src/app/stores/epgStore'
import { profileStore } from '../../src/app/stores/profileStore'
import { loadContent } from '../../src/content/catalogue/loadContent'
import { epgDateText } from '../../src/content/guide/epgBundles'

const ACCOUNT = { username: 'demo', password: 'demo' }
const now = Math.floor(Date.now() / 1000)

const ask = async (address: string, body?: object) => {
  const response = await fetch(address, body && { method: 'POST', body: JSON.stringify(body) })
  if (!response.ok) throw new Error(`${new URL(address).pathname} answered ${response.status}`)
  return response.json()
}

async function signIn() {
  const { client = '', deployment = '', branding } = appStore.getState().application
  const service = branding?.service ?? ''
  const names = { clientName: client, deploymentName: deployment, serviceName: service, ...ACCOUNT }
  const encoded = Object.entries(names).map(([name, value]) => [name, btoa(value)])
  const { user } = await ask(`${getGlobals().AuthApiUrl}/auth/login`, Object.fromEntries(encoded))
  const fileUrl = `products/${user.base_product.product._id}_product.json`
  const product = await ask(getCorrectStoragePrefixForFiles({ fileUrl, fromDeployment: false }))
  authStore.setState({
    user,
    userId: ACCOUNT.username,
    pass: ACCOUNT.password,
    sessionJwt: 'signed-in',
    accountLoadedTimestamp: now,
    walletBalance: user.wallet.balance,
  })
  appStore.setState({ product, country: 'Netherlands', city: 'Amsterdam', iso2: 'NL', countryIso2: 'NL' })
}

async function chooseProfile() {
  const load = async (fileName: string) => {
    const file = { ...appStore.getState().application.storage?.profiles, fileName, username: ACCOUNT.username }
    const { get } = await ask(`${getGlobals().AuthApiUrl}/auth/presigned-url-pair`, file)
    return ask(get)
  }
  const allProfiles = await load('profiles_v2.json')
  const [{ id }] = allProfiles.profiles
  profileStore.setState({ selectedProfileId: id })
  profileStore.getState().setAllProfiles(allProfiles)
  profileStore.getState().setProfileStripped(await load(`profile_${id}.json`))
}

// The first page opens when descriptor, texts and stored settings are in place.
while (!appStore.getState().isNavigationReady) await new Promise(requestAnimationFrame)
await signIn()
await Promise.all([chooseProfile(), loadContent()])
contentStore.setState({ dataLoadedTimestamp: now })
epgStore.setState({ epgLoadedDate: epgDateText() })
Navigation.reset({ routes: [{ name: new URLSearchParams(location.search).get('screen') ?? 'Home' }] })
addEventListener('hashchange', () => Navigation.navigate(decodeURIComponent(location.hash.slice(1))))
document.documentElement.dataset.signedIn = 'true'
