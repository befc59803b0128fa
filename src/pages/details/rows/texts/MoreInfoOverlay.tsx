import { useState } from 'react'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../../base/app/layout/insets'
import { s } from '../../../../base/app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { useBackHandler } from '../../../../base/app/routes/backHandler'
import { usePreventRemount } from '../../../../base/app/routes/page'
import { getTranslation } from '../../../../base/app/texts/texts'
import { ButtonFrame } from '../../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Image } from '../../../../kit/components/images/Image'
import { RemoteImageHeightWidth } from '../../../../kit/components/images/RemoteImageHeightWidth'
import { Text } from '../../../../kit/components/texts/Text'
import { FocusGroup } from '../../../../kit/focus/FocusGroup'
import { Overlay } from '../../../../kit/focus/Overlay'
import { type Style, StyleSheet, View } from '../../../../kit/focus/primitives'
import { ScrollView } from '../../../../kit/focus/scrolling/ScrollView'
import { DialogLayer, DialogTexts } from '../../../../kit/modals/DialogLayer'
import { useScrollByArrows } from '../../../../kit/modals/useScrollByArrows'
import { fadedBottom } from '../../../../kit/styles/fadedEnds'
import { logoBackgroundStyle } from '../../../../kit/styles/logoBackground'
import { DetailsGradientOverlay } from '../backdrop/DetailsGradientOverlay'
import { useCredits } from '../cast/credits'
import { type DetailsRowProps, type DetailsStyling, type DetailsSubject, isProgramPage, titleColor } from '../rowProps'
import { FactsLine } from './FactsLine'
import { useTitleFacts } from './titleFacts'

/** In design units. */
const COLUMN_WIDTH = 378

export function MoreInfoOverlay({ onClose, ...props }: DetailsRowProps & { onClose: () => void }) {
  const size = useRealDimensions()
  const insets = useSafeAreaInsets()
  const isPortrait = useOrientation() === 'portrait'
  usePreventRemount()
  useBackHandler(() => {
    onClose()
    return true
  }, [onClose])

  const close = (style: Style) => <CloseButton styling={props.styling} style={style} onPress={onClose} />
  return (
    <Overlay onError={onClose}>
      <DialogLayer style={[StyleSheet.absoluteFill, { backgroundColor: '#021932' }]}>
        <Image uri={backgroundOf(props, size)} style={{ position: 'absolute', width: '100%', height: '100%' }} />
        <DetailsGradientOverlay type="details-miracle" variant="infoOverlay" />
        {isPortrait ? (
          <View style={{ flex: 1, paddingTop: insets.top, paddingBottom: insets.bottom }}>
            <ScrollView contentContainerStyle={{ padding: s(24), gap: s(4) }}>
              <TitleInfo {...props} />
              <Credits {...props} />
            </ScrollView>
            {close({ alignSelf: 'center', marginVertical: s(16) })}
          </View>
        ) : (
          <View style={{ flex: 1, flexDirection: 'row', gap: s(90), paddingVertical: s(50), paddingHorizontal: s(70) }}>
            <View style={{ width: s(COLUMN_WIDTH), justifyContent: 'space-between', gap: s(12) }}>
              <TitleInfo {...props} />
              {close({ alignSelf: 'flex-start' })}
            </View>
            <View style={{ flex: 1, paddingTop: size.height * 0.1 + s(10) }}>
              <Credits {...props} />
            </View>
          </View>
        )}
      </DialogLayer>
    </Overlay>
  )
}

function backgroundOf({ item, type }: DetailsSubject, { width, height }: { width: number; height: number }) {
  if (isProgramPage(type)) return item.program?.m
  const imageUrl = item.images?.background || item.images?.widescreen || item.images?.poster
  return imageUrl && getCorrectStoragePrefix({ imageUrl, width, height, contentType: type })
}

function TitleInfo({ styling, ...subject }: DetailsRowProps) {
  const { item, type } = subject
  const { title, description, facts } = useTitleFacts(subject, { inFull: true })
  const { width, height } = useRealDimensions()
  const [hasFailed, setFailed] = useState(false)
  const scrollView = useScrollByArrows(s(64))
  const logo = isProgramPage(type) ? item.program?.l : item.images?.logo
  const color = titleColor(styling)
  const fontSize = getFontSize('text-base')
  return (
    <DialogTexts style={{ flexShrink: 1, alignItems: 'flex-start', gap: s(10) }}>
      {logo && !hasFailed ? (
        <RemoteImageHeightWidth
          testID="more_info_logo_image"
          aria-label={title}
          uri={getCorrectStoragePrefix({ imageUrl: logo, width: s(COLUMN_WIDTH), contentType: type })}
          desiredWidth={Math.min(s(COLUMN_WIDTH), width * 0.8)}
          desiredHeight={height * 0.1}
          style={{ marginVertical: 0, ...logoBackgroundStyle('details') }}
          onError={() => setFailed(true)}
        />
      ) : (
        <Text
          testID="more_info_title"
          numberOfLines={2}
          style={{ color, fontSize: getFontSize('text-3xl'), fontWeight: 'bold' }}
        >
          {title}
        </Text>
      )}
      <FactsLine testID="more_info" facts={facts} color={color} style={{ maxWidth: '100%' }} />
      <ScrollView
        ref={scrollView}
        style={{ alignSelf: 'stretch', ...fadedBottom() }}
        contentContainerStyle={{ paddingBottom: s(20) }}
      >
        <Text testID="more_info_description" style={{ color, fontSize, lineHeight: fontSize * 1.35, opacity: 0.8 }}>
          {description}
        </Text>
      </ScrollView>
    </DialogTexts>
  )
}

function Credits({ styling, ...subject }: DetailsRowProps) {
  const { starring, directors } = useCredits(subject, { inFull: true })
  const blocks = { starring: starring.slice(0, 3), directors, cast_and_crew: starring }
  const text = { color: titleColor(styling), fontSize: getFontSize('text-base') }
  return (
    <View style={{ gap: s(18) }}>
      {Object.entries(blocks).map(
        ([key, names]) =>
          names.length > 0 && (
            <View key={key} style={{ gap: s(4) }}>
              <Text style={{ ...text, fontWeight: 'bold' }}>{getTranslation(key)}</Text>
              <Text style={text}>{names.join(', ')}</Text>
            </View>
          ),
      )}
    </View>
  )
}

function CloseButton({ styling, style, onPress }: { styling: DetailsStyling; style: Style; onPress: () => void }) {
  const { box, label } = buttonLook(styling)
  return (
    <FocusGroup focusKey="more-info-ok-btn" style={style}>
      <ButtonFrame
        testID="more_info_ok_button"
        accessibilityLabel={getTranslation('close')}
        focusOptions={{ focusKey: 'more-info-ok-button' }}
        hasPreferredFocus
        style={[box, { borderRadius: s(32), height: s(35), paddingHorizontal: s(32) }]}
        onPress={onPress}
      >
        <Text style={{ ...label, fontSize: getFontSize('text-base') }}>{getTranslation('close')}</Text>
      </ButtonFrame>
    </FocusGroup>
  )
}
