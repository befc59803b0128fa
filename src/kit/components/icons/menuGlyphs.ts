import { faAndroid } from '@fortawesome/free-brands-svg-icons/faAndroid'
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faBook } from '@fortawesome/free-solid-svg-icons/faBook'
import { faBookmark } from '@fortawesome/free-solid-svg-icons/faBookmark'
import { faBookOpen } from '@fortawesome/free-solid-svg-icons/faBookOpen'
import { faBox } from '@fortawesome/free-solid-svg-icons/faBox'
import { faBoxesPacking } from '@fortawesome/free-solid-svg-icons/faBoxesPacking'
import { faCamera } from '@fortawesome/free-solid-svg-icons/faCamera'
import { faCircleDot } from '@fortawesome/free-solid-svg-icons/faCircleDot'
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo'
import { faCirclePlay } from '@fortawesome/free-solid-svg-icons/faCirclePlay'
import { faClapperboard } from '@fortawesome/free-solid-svg-icons/faClapperboard'
import { faCoins } from '@fortawesome/free-solid-svg-icons/faCoins'
import { faCreditCard } from '@fortawesome/free-solid-svg-icons/faCreditCard'
import { faDeleteLeft } from '@fortawesome/free-solid-svg-icons/faDeleteLeft'
import { faDownload } from '@fortawesome/free-solid-svg-icons/faDownload'
import { faFileLines } from '@fortawesome/free-solid-svg-icons/faFileLines'
import { faFilm } from '@fortawesome/free-solid-svg-icons/faFilm'
import { faGamepad } from '@fortawesome/free-solid-svg-icons/faGamepad'
import { faGavel } from '@fortawesome/free-solid-svg-icons/faGavel'
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { faHeadset } from '@fortawesome/free-solid-svg-icons/faHeadset'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faHouse } from '@fortawesome/free-solid-svg-icons/faHouse'
import { faLaptop } from '@fortawesome/free-solid-svg-icons/faLaptop'
import { faLayerGroup } from '@fortawesome/free-solid-svg-icons/faLayerGroup'
import { faListCheck } from '@fortawesome/free-solid-svg-icons/faListCheck'
import { faLock } from '@fortawesome/free-solid-svg-icons/faLock'
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { faMobileScreenButton } from '@fortawesome/free-solid-svg-icons/faMobileScreenButton'
import { faMoneyBill } from '@fortawesome/free-solid-svg-icons/faMoneyBill'
import { faMusic } from '@fortawesome/free-solid-svg-icons/faMusic'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { faPodcast } from '@fortawesome/free-solid-svg-icons/faPodcast'
import { faRadio } from '@fortawesome/free-solid-svg-icons/faRadio'
import { faRss } from '@fortawesome/free-solid-svg-icons/faRss'
import { faSchool } from '@fortawesome/free-solid-svg-icons/faSchool'
import { faSquarePlus } from '@fortawesome/free-solid-svg-icons/faSquarePlus'
import { faTableCellsLarge } from '@fortawesome/free-solid-svg-icons/faTableCellsLarge'
import { faTableList } from '@fortawesome/free-solid-svg-icons/faTableList'
import { faTv } from '@fortawesome/free-solid-svg-icons/faTv'
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser'
import { faVideo } from '@fortawesome/free-solid-svg-icons/faVideo'
import { getGlobals } from '../../../base/app/deployment/globals'
import type { ContentTypeConfig } from '../../../base/app/items/contentTypes'

const GLYPHS = new Map<string, IconDefinition>(
  Object.entries({
    About: faFileLines,
    Account: faUser,
    App: faCircleInfo,
    Apps: faAndroid,
    Audiobooks: faBookOpen,
    Back: faDeleteLeft,
    Cams: faCamera,
    Categories: faTableCellsLarge,
    Channels: faTv,
    Courses: faSchool,
    Devices: faLaptop,
    Disclaimer: faGavel,
    Downloads: faDownload,
    Education: faBookOpen,
    Favorites: faHeart,
    Feeds: faRss,
    Games: faGamepad,
    Home: faHouse,
    Logout: faLock,
    Manual: faBook,
    Movies: faFilm,
    Music: faMusic,
    'My Library': faLayerGroup,
    'My List': faCirclePlay,
    'My Playlists': faBookmark,
    Playlists: faBox,
    Podcasts: faPodcast,
    Purchases: faMoneyBill,
    Pwa: faSquarePlus,
    Radio: faRadio,
    Recordings: faCircleDot,
    Registration: faUser,
    Renewal: faCreditCard,
    Rentals: faMoneyBill,
    Search: faMagnifyingGlass,
    Security: faCamera,
    Series: faVideo,
    Settings: faGear,
    Shorts: faClapperboard,
    Subscription: faBoxesPacking,
    Support: faHeadset,
    'Switch Profile': faUser,
    Television: faTv,
    'TV Guide': faTableList,
    Updates: faDownload,
    Verticals: faMobileScreenButton,
    Wallet: faCoins,
    Watchlist: faListCheck,
  } satisfies Record<ContentTypeConfig['listRoute'], IconDefinition> & Record<string, IconDefinition>),
)

export function getMenuIcon(menu: string): IconDefinition {
  if (menu === 'Watchlist') {
    const { AppPackageID, PlusWatchlistPackageID } = getGlobals()
    if (AppPackageID === PlusWatchlistPackageID) return faPlus
  }
  return GLYPHS.get(menu) ?? faBox
}
