import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle'
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck'
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { useCallback, useDeferredValue, useEffect, useMemo, useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getRealHeight, s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { foldText, isFoundIn } from '../../../base/app/texts/foldText'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { ModalButton } from '../../../kit/components/buttons/ModalButton'
import { Icon } from '../../../kit/components/icons/Icon'
import { TileImage } from '../../../kit/components/images/TileImage'
import { type CellInfo, ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { DialogField, DialogRow, DialogStep } from '../../../kit/modals/dialogComponents'
import { useItemActionsModalStyling } from '../../../kit/modals/itemActions/useItemActionsHost'
import { ModalText } from '../../../kit/modals/ModalText'
import { buildPPVMeta } from '../../../services/commerce/offerMeta'
import { createVisibilityFilter } from '../../../services/content/visibleItems'
import { categoryTitleIds, refreshCategories, updateCategoryTitles } from '../../../services/playlists/categories'
import { resolvePlaylistImage } from '../grid/artwork'

type TitleChoice = { item: ContentItem; title: string }
type Props = { screen: string; name: string; onBack?: () => void; onDone: () => void }

export function CategoryContentPicker({ screen, name, onBack, onDone }: Props) {
  const styling = useItemActionsModalStyling()
  const language = useAppStore(state => state.selectedLanguage)
  const [query, setQuery] = useState('')
  const selectedIds = useProfileStore(() => categoryTitleIds(screen, name))
  const [titles] = useState(() => titlesToChoose(screen, new Set(selectedIds)))
  const searchText = useDeferredValue(foldText(query.trim()))
  const matches = useMemo(() => titles.filter(({ title }) => isFoundIn(searchText, title)), [titles, searchText])

  // Updates the screen when the picker closes: an earlier update could replace the empty page that has opened this
  // dialog.
  useEffect(() => () => refreshCategories(screen), [screen])

  const { subtext_color } = styling
  const renderItem = useCallback(
    ({ item: { item, title }, index }: CellInfo<TitleChoice>) => {
      const isChosen = selectedIds.includes(item._id)
      return (
        <DialogRow
          testID={`category_title_${index}`}
          label={title}
          detail={buildPPVMeta(item, language)}
          image={<Thumbnail item={item} />}
          isChosen={isChosen}
          trailing={
            <Icon
              icon={isChosen ? faCircleCheck : faCircle}
              color={isChosen ? '#0db14b' : subtext_color}
              size={getFontSize('text-lg')}
            />
          }
          onPress={() => updateCategoryTitles(screen, name, [item._id], !isChosen)}
        />
      )
    },
    [selectedIds, language, subtext_color, screen, name],
  )

  const rowHeight = s(isPhone() ? 56 : 48)
  return (
    <DialogStep titleKey="add_content" subtitle={name} onBack={onBack}>
      <DialogField value={query} placeholderKey="search" icon={faMagnifyingGlass} onChangeText={setQuery} />
      <ItemSizeEvaluator
        data={matches}
        keyExtractor={({ item }) => item._id}
        itemSize={rowHeight}
        estimatedViewportSize={LIST_HEIGHT_SHARE * getRealHeight()}
        focusKey="category-titles"
        style={{
          height: Math.min(LIST_HEIGHT_SHARE * getRealHeight(), Math.max(1, matches.length) * rowHeight),
          marginTop: s(10),
        }}
        renderItem={renderItem}
      />
      {matches.length === 0 && (
        <ModalText styling={styling} size="text-base" isSubtext centred>
          {`${getTranslation('no_search_found')} “${query}”`}
        </ModalText>
      )}
      <ModalButton
        testID="category_titles_done"
        styling={styling}
        labelKey="done"
        onPress={onDone}
        style={{ marginTop: s(12) }}
      />
    </DialogStep>
  )
}

const LIST_HEIGHT_SHARE = 0.4

/** The titles that the profile may see, by name. Those in the category come first. */
function titlesToChoose(screen: string, chosen: ReadonlySet<string>): TitleChoice[] {
  const adapter = getContentAdapter(screen)
  const collator = new Intl.Collator()
  return [...adapter.getFlatList().values()]
    .filter(createVisibilityFilter())
    .map(item => ({ item, title: adapter.getTitle(item) }))
    .sort(
      (one, other) =>
        Number(chosen.has(other.item._id)) - Number(chosen.has(one.item._id)) ||
        collator.compare(one.title, other.title),
    )
}

function Thumbnail({ item: { images, _contentType } }: { item: ContentItem }) {
  const [width, height] = [Math.round(s(56)), Math.round(s(32))]
  const image = images?.widescreen || images?.background || images?.square || images?.poster
  const uri = resolvePlaylistImage(image, _contentType, width, height)
  return <TileImage uri={uri} width={width} height={height} borderRadius={s(4)} contentFit="cover" />
}
