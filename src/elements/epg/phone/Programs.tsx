// The phone page of a channel, with its programmes of one day.
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { useCallback, useState } from 'react'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { getContentInset } from '../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { getClientColors } from '../../../base/app/operator/clientColors'
import { Navigation } from '../../../base/app/routes/navigation'
import { useFocusEffect } from '../../../base/app/routes/page'
import type { Route } from '../../../base/app/routes/routeTree'
import { contentStore } from '../../../base/app/stores/contentStore'
import { a11yProps } from '../../../base/app/testId'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { GuideStyling } from '../../../base/schemas/descriptor/guide'
import { BackAndShareRow } from '../../../kit/components/buttons/BackAndShareRow'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../kit/components/icons/Icon'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { onAirIndex } from '../../../services/content/guide/onAir'
import { guideLogoUrl } from '../../../services/epg/guideLogoUrl'
import { openProgram } from '../../../services/epg/openProgram'
import { findElementAt } from '../../rails/press/elementLocation'
import { displayedTitle } from '../../tiles/texts/lines'
import { ChannelPreview } from '../preview/ChannelPreview'
import { mayPreview } from '../preview/previewedChannel'
import { getProgramRowHeight, PhoneProgramRow } from './phoneRows'
import { getLetterboxInset } from './programsOfDay'
import { type ChannelDayParams, useChannelDay } from './useChannelDay'

export function Programs({ route }: { route: Route }) {
  const params: Partial<ChannelDayParams> = route.params ?? {}
  const [styling] = useState(() => (findElementAt(params)?.styling ?? {}) as GuideStyling)
  const { channel, row, programs, loaded } = useChannelDay(params)
  // When the viewer returns to this page, the category from which it was opened is selected again.
  const [categoryIndex] = useState(() => contentStore.getState().channelNav.categoryIndex)
  useFocusEffect(useCallback(() => contentStore.getState().setChannelNav({ categoryIndex }), [categoryIndex]))

  const { top, left } = useNavigationClearance()
  const paddingBottom = useContentBottomPadding() + s(3)
  const background = getClientColors().contentSection ?? 'transparent'
  return (
    <View testID="programs_view_container" style={{ flex: 1, marginTop: top, marginLeft: left }}>
      {channel && <PreviewArea channel={channel} logo={row?.m} styling={styling} background={background} />}
      <BackAndShareRow styling={styling} roundBackButton onPressBack={() => Navigation.goBack()} />
      {channel && (
        <View style={{ flex: 2, backgroundImage: `linear-gradient(${background}, transparent 75%)` }}>
          {loaded ? (
            <ItemSizeEvaluator
              testID="programs_list"
              data={programs}
              keyExtractor={({ i }) => i}
              itemSize={getProgramRowHeight()}
              itemSeperatorSize={s(10)}
              initialScrollIndex={Math.max(onAirIndex(programs, serviceTimeSeconds()), 0)}
              style={StyleSheet.absoluteFill}
              contentContainerStyle={{ paddingHorizontal: getContentInset('content'), paddingBottom }}
              renderItem={({ item }) => (
                <PhoneProgramRow
                  program={item}
                  channel={channel}
                  styling={styling}
                  onPress={() => openProgram(row, row?.epg?.indexOf(item) ?? -1)}
                />
              )}
            />
          ) : (
            <ActivityIndicator color={ON_PAGE_COLOR} style={{ flex: 1 }} />
          )}
        </View>
      )}
    </View>
  )
}

type PreviewProps = { channel: ContentItem; logo?: string; styling: GuideStyling; background: string }

function PreviewArea({ channel, logo, styling, background }: PreviewProps) {
  const [{ width, height }, setArea] = useState({ width: 0, height: 0 })
  const letterbox = getLetterboxInset(mayPreview(channel, undefined, serviceTimeSeconds()) ? width : 0, height, 16 / 9)
  const [side, bottom] = [letterbox.x + s(20), letterbox.y + s(20)]
  const button = buttonLook(styling)
  return (
    <View
      testID="programs_preview_view_container"
      style={{ flex: 1 }}
      onLayout={event => setArea(event.nativeEvent.layout)}
    >
      <ChannelPreview
        channel={channel}
        delayMs={0}
        fallback={
          <Image
            uri={guideLogoUrl(logo, { width: s(240), height: s(240) })}
            contentFit="contain"
            style={{ position: 'absolute', left: '10%', top: '10%', width: '80%', height: '80%' }}
          />
        }
      >
        <ButtonFrame
          {...a11yProps(['programs', 'fullscreen', 'button'], 'fullscreen')}
          style={[
            button.box,
            { position: 'absolute', zIndex: 1, right: side, bottom, width: s(36), height: s(36), borderRadius: s(18) },
          ]}
          onPress={() => getContentAdapter('Channels').play(channel)}
        >
          <Icon icon={faExpand} color={button.color} size={getFontSize('text-lg')} />
        </ButtonFrame>
      </ChannelPreview>
      <View
        pointerEvents="none"
        style={[
          StyleSheet.absoluteFill,
          { opacity: 0.9, backgroundImage: `linear-gradient(transparent 35%, ${background})` },
        ]}
      />
      <Text
        role="heading"
        aria-level={2}
        numberOfLines={2}
        style={{
          position: 'absolute',
          left: side,
          bottom,
          width: '70%',
          color: ON_PAGE_COLOR,
          fontSize: getFontSize('text-2xl'),
          fontWeight: 'bold',
        }}
      >
        {displayedTitle(channel)}
      </Text>
    </View>
  )
}
