// One channel's programmes of a day, under its live picture.
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { useState } from 'react'
import { serviceNow } from '../../app/clocks/serviceClock'
import { filterAgeRatings } from '../../app/items/ageRating'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { getContentInset } from '../../app/layout/contentInsets'
import { getFontSize } from '../../app/layout/fontSize'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { useContentBottomPadding } from '../../app/layout/useContentBottomPadding'
import { getClientColors } from '../../app/operator/clientColors'
import { Navigation } from '../../app/routes/navigation'
import type { Route } from '../../app/routes/routeTree'
import { RoutingData } from '../../app/routes/routingData'
import { contentStore, getChannelBundles } from '../../app/stores/contentStore'
import { a11yProps } from '../../app/testId'
import { BackAndShareRow } from '../../components/buttons/BackAndShareRow'
import { ButtonFrame } from '../../components/buttons/ButtonFrame'
import { buttonLook } from '../../components/buttons/buttonLook'
import { Icon } from '../../components/icons/Icon'
import { Image } from '../../components/images/Image'
import { Text } from '../../components/texts/Text'
import { onAirIndex } from '../../content/guide/onAir'
import { ItemSizeEvaluator } from '../../focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../focus/primitives'
import type { ContentItem } from '../../schemas/contentItem'
import type { GuideStyling } from '../../schemas/descriptor/guide'
import { ON_PAGE } from '../../styles/pageColors'
import { displayedTitle } from '../../tiles/texts/tileLines'
import { ChannelPreview } from '../preview/ChannelPreview'
import { mayPreview } from '../preview/previewedChannel'
import { openProgram } from '../service/openProgram'
import { getProgramRowHeight, PhoneProgramRow } from './phoneRows'
import { getLetterboxInset, programsOfDay } from './programsOfDay'

/** Taken when the page opens: playing a channel may move the channels' category. */
function pageOf({ params }: Route) {
  const { styling = {}, epg = [] } = RoutingData.programPageData ?? {}
  const { categoryIndex } = contentStore.getState().channelNav
  const channels = filterAgeRatings(getChannelBundles().categories[categoryIndex]?.items)
  const channel = channels.find(({ _id }) => _id === params?.channel_id)
  const programs = programsOfDay(epg, Number(params?.offsetDay ?? 0), serviceNow())
  return { styling, epg, categoryIndex, channels, channel, programs, onAir: onAirIndex(programs, serviceNow()) }
}

export function Programs({ route }: { route: Route }) {
  const [{ styling, epg, categoryIndex, channels, channel, programs, onAir }] = useState(() => pageOf(route))
  const { top, left } = useNavigationClearance()
  const paddingBottom = useContentBottomPadding() + s(3)
  const ground = getClientColors().contentSection ?? 'transparent'
  return (
    <View testID="programs_view_container" style={{ flex: 1, marginTop: top, marginLeft: left }}>
      {channel && <PreviewArea channel={channel} styling={styling} ground={ground} />}
      <BackAndShareRow styling={styling} roundBackButton onPressBack={() => Navigation.goBack()} />
      {channel && (
        <View style={{ flex: 2, backgroundImage: `linear-gradient(${ground}, transparent 75%)` }}>
          <ItemSizeEvaluator
            testID="programs_list"
            data={programs}
            keyExtractor={({ i }) => i}
            itemSize={getProgramRowHeight()}
            itemSeperatorSize={s(10)}
            initialScrollIndex={Math.max(onAir, 0)}
            style={StyleSheet.absoluteFill}
            contentContainerStyle={{ paddingHorizontal: getContentInset('content'), paddingBottom }}
            renderItem={({ item }) => (
              <PhoneProgramRow
                program={item}
                channel={channel}
                styling={styling}
                onPress={() => {
                  contentStore.getState().setChannelNav({ categoryIndex })
                  openProgram(channels, { i: channel._id, epg }, epg.indexOf(item))
                }}
              />
            )}
          />
        </View>
      )}
    </View>
  )
}

function PreviewArea({ channel, styling, ground }: { channel: ContentItem; styling: GuideStyling; ground: string }) {
  const [{ width, height }, setArea] = useState({ width: 0, height: 0 })
  const bars = getLetterboxInset(mayPreview(channel, undefined, serviceNow()) ? width : 0, height, 16 / 9)
  const [side, bottom] = [bars.x + s(20), bars.y + s(20)]
  const button = buttonLook(styling)
  const logo = { imageUrl: channel.images?.square, contentType: 'Channels', width: s(240), height: s(240) }
  return (
    <View
      testID="programs_preview_view_container"
      style={{ flex: 1 }}
      onLayout={event => setArea(event.nativeEvent.layout)}
    >
      <ChannelPreview
        channel={channel}
        delayMs={0}
        still={
          <Image
            uri={getCorrectStoragePrefix(logo)}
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
          { opacity: 0.9, backgroundImage: `linear-gradient(transparent 35%, ${ground})` },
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
          color: ON_PAGE,
          fontSize: getFontSize('text-2xl'),
          fontWeight: 'bold',
        }}
      >
        {displayedTitle(channel)}
      </Text>
    </View>
  )
}
