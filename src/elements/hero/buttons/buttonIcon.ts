import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft'
import { getHeroType } from '../../tiles/meta/rowProps'
import type { HeroStyling } from '../items/heroStyling'
import type { HeroButtonName } from './heroButtons'

export function heroButtonIcon(name: HeroButtonName, styling: HeroStyling) {
  if (name === 'restart') return faRotateLeft
  if (name === 'purchase_option' || getHeroType(styling) !== 'Sleek') return undefined
  return name === 'information' ? faCircleInfo : faPlay
}
