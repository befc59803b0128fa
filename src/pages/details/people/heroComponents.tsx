// Images and names of a person's page, shared by the portrait and landscape layouts.
import type { ReactNode } from 'react'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import type { DetailsStyling } from '../rows/rowProps'
import type { ContributorHeroView } from './contributorHero'

export type ContributorLayoutProps = { view: ContributorHeroView; styling: DetailsStyling; rails: ReactNode }

const BACKDROP_BLUR = 60
const PHOTO_BACKGROUND = '#3A3D42'

type PersonImageProps = { view: ContributorHeroView; width: number; height: number; blur?: number }

function PersonImage({ view: { heroImage, onImageError }, ...request }: PersonImageProps) {
  if (!heroImage) return null
  const uri = getCorrectStoragePrefix({ imageUrl: heroImage, contentType: 'Actors', ...request })
  return <Image uri={uri} onError={onImageError} style={{ position: 'absolute', width: '100%', height: '100%' }} />
}

export function ContributorBackdrop({ view }: { view: ContributorHeroView }) {
  const { width, height } = useRealDimensions()
  return <PersonImage view={view} width={width} height={height} blur={BACKDROP_BLUR} />
}

export const ContributorPhoto = ({
  radius,
  children,
  ...image
}: PersonImageProps & { radius: number; children?: ReactNode }) => (
  <View
    style={{
      width: image.width,
      height: image.height,
      borderRadius: s(radius),
      overflow: 'hidden',
      backgroundColor: PHOTO_BACKGROUND,
    }}
  >
    <PersonImage {...image} />
    {children}
  </View>
)

type NamesProps = { view: ContributorHeroView; sizes: readonly [name: string, role: string]; style?: Style }

export const ContributorNames = ({ view, sizes: [nameSize, roleSize], style }: NamesProps) => (
  <View style={[{ gap: s(4) }, style]}>
    <Text
      role="heading"
      aria-level={2}
      numberOfLines={2}
      style={{ color: view.nameColor, fontSize: getFontSize(nameSize), fontWeight: '800' }}
    >
      {view.name}
    </Text>
    {view.subtitle && <Text style={{ color: view.roleColor, fontSize: getFontSize(roleSize) }}>{view.subtitle}</Text>}
  </View>
)
