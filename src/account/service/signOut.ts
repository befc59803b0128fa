import { affinityStore } from '../../app/stores/affinityStore'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { contentStore } from '../../app/stores/contentStore'
import { epgStore } from '../../app/stores/epgStore'
import { playerStore } from '../../app/stores/playerStore'
import { profileStore } from '../../app/stores/profileStore'
import { searchStore } from '../../app/stores/searchStore'

// Takes everything that belongs to the account out of memory. Every way to sign out goes through here.
// The remembered user name and password stay for the sign-in form; who must forget them clears them too.
export function signOut(): void {
  authStore.setState({
    autoLogin: false,
    user: null,
    devices: [],
    accountLoadedTimestamp: 0,
    walletBalance: 0,
    tk: null,
    sessionJwt: null,
    profiled: false,
  })
  appStore.setState({ product: null })
  playerStore.setState({ drm: undefined })
  profileStore.getState().reset()
  affinityStore.getState().reset()
  contentStore.getState().reset()
  searchStore.getState().resetSearchData()
  epgStore.getState().reset()
}
