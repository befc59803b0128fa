/*
 * Chooses the icon of the casting button, AirPlay's or Chromecast's.
 */
import { faChromecast } from '@fortawesome/free-brands-svg-icons/faChromecast'
import { capabilities } from '../../../base/host/capabilities'
import { glyph } from '../../../kit/components/icons/glyphs'

const airplay = glyph(
  'airplay',
  512,
  [
    'M128 384H64a48 48 0 0 1-48-48V112a48 48 0 0 1 48-48H448a48 48 0 0 1 48 48V336a48 48 0 0 1-48 48H384l-32-40',
    'H448a8 8 0 0 0 8-8V112a8 8 0 0 0-8-8H64a8 8 0 0 0-8 8V336a8 8 0 0 0 8 8H160Z',
    'M256 320 384 464H128Z',
  ].join(''),
)

/**
 * The default is evaluated on each call, so the host's capabilities are read when the icon is
 * needed and not at import. Passing a boolean skips that check.
 */
export const castingIcon = (isAirplay = capabilities().casting === 'AirPlay') => (isAirplay ? airplay : faChromecast)
