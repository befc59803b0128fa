/*
 * Lets the viewer tick which titles belong to a category, in a dialog with a search field. The
 * candidates are gathered once on opening; the query only narrows that list, while the ticks
 * follow the profile store. A press on a row goes to `updateCategoryTitles` straight away, so the
 * done button has nothing to save and merely calls `onDone`. When the picker closes or its screen
 * changes, `showCategories` runs for the screen it leaves.
 */
import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle'
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck'
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { useDeferredValue, useEffect, useMemo, useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { getFontSize } from '../../app/layout/fontSize'
import { getRealHeight, s } from '../../app/layout/sizes'
import { useAppStore } from '../../app/stores/appStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { foldText, isFoundIn } from '../../app/texts/foldText'
import { getTranslation } from '../../app/texts/texts'
import { buildPPVMeta } from '../../commerce/service/offerMeta'
import { ModalButton } from '../../components/buttons/ModalButton'
import { Icon } from '../../components/icons/Icon'
import { TileImage } from '../../components/images/TileImage'
import { createVisibilityFilter } from '../../content/visibleItems'
import { ItemSizeEvaluator } from '../../focus/lists/ItemSizeEvaluator'
import { DialogField, DialogPage, DialogRow } from '../../modals/DialogParts'
import { useItemActionsModalStyling } from '../../modals/itemActions/useItemActionsHost'
import { ModalText } from '../../modals/ModalText'
import type { ContentItem } from '../../schemas/contentItem'
import { resolvePlaylistImage } from '../grid/artwork'
import { categoryTitleIds, showCategories, updateCategoryTitles } from '../service/categories'

type Props = { screen: string; name: string; onBack?: () => void; onDone: () => void }

/** Which titles of the screen's type a category holds. */
export function CategoryTitlePicker({ screen, name, onBack, onDone }: Props) {
  const styling = useItemActionsModalStyling()
  const language = useAppStore(state => state.selectedLanguage)
  const [query, setQuery] = useState('')
  const chosen = useProfileStore(() => categoryTitleIds(screen, name))
  // Taken once, with the choice as it was on opening. Were it sorted again after each press, a
  // ticked row would jump to the top under the viewer's finger or focus.
  const [all] = useState(() => titlesToChoose(screen, new Set(chosen)))
  // Deferred, so that typing stays responsive while a long list is filtered. Trimmed, so that a
  // query of spaces alone counts as empty.
  const sought = useDeferredValue(foldText(query.trim()))
  const found = useMemo(() => all.filter(({ title }) => isFoundIn(sought, title)), [all, sought])

  // An empty page that has opened the dialog would take it away with the first title.
  useEffect(() => () => showCategories(screen), [screen])

  // Serves both as the size of a row and to work out the height of the list, so the two have to
  // stay the same value.
  const rowHeight = s(isPhone() ? 56 : 48)
  return (
    <DialogPage titleKey="add_content" subtitle={name} onBack={onBack}>
      <DialogField value={query} placeholderKey="search" icon={faMagnifyingGlass} onChangeText={setQuery} />
      <ItemSizeEvaluator
        data={found}
        keyExtractor={({ item }) => item._id}
        itemSize={rowHeight}
        estimatedViewportSize={LIST_SHARE * getRealHeight()}
        focusKey="category-titles"
        extraData={chosen}
        style={{
          height: Math.min(LIST_SHARE * getRealHeight(), Math.max(1, found.length) * rowHeight),
          marginTop: s(10),
        }}
        renderItem={({ item: { item, title }, index }) => {
          // Decides the mark and also what a press does: a chosen title is taken out, another one
          // is put in.
          const isChosen = chosen.includes(item._id)
          return (
            <DialogRow
              testID={`category_title_${index}`}
              label={title}
              detail={buildPPVMeta(item, language)}
              picture={<Picture item={item} />}
              isChosen={isChosen}
              mark={
                <Icon
                  icon={isChosen ? faCircleCheck : faCircle}
                  color={isChosen ? '#0db14b' : styling.subtext_color}
                  size={getFontSize('text-lg')}
                />
              }
              onPress={() => updateCategoryTitles(screen, name, [item._id], !isChosen)}
            />
          )
        }}
      />
      {found.length === 0 && (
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
    </DialogPage>
  )
}

/**
 * The most of the screen's height that the list may take. On a height of 1000 with rows of 48,
 * three titles make it 144 high and twenty stop at 400, where the list scrolls. With none found it
 * keeps the height of one row.
 */
const LIST_SHARE = 0.4

/** What the profile may see, by name. What is in the category already comes first. */
function titlesToChoose(screen: string, chosen: ReadonlySet<string>): { item: ContentItem; title: string }[] {
  const adapter = getContentAdapter(screen)
  const order = new Intl.Collator()
  // Spread into a new array, so sorting leaves the adapter's own list alone. In the comparison a
  // chosen title against one that isn't gives 0 - 1 = -1 and comes first; two alike give 0, and
  // the collator decides by title.
  return [...adapter.getFlatList().values()]
    .filter(createVisibilityFilter())
    .map(item => ({ item, title: adapter.getTitle(item) }))
    .sort(
      (one, other) =>
        Number(chosen.has(other.item._id)) - Number(chosen.has(one.item._id)) || order.compare(one.title, other.title),
    )
}

function Picture({ item: { images, _contentType } }: { item: ContentItem }) {
  const [width, height] = [Math.round(s(56)), Math.round(s(32))]
  // Wide pictures are preferred, as the frame is wider than it is high. `||` passes over empty
  // strings as well as missing pictures.
  const image = images?.widescreen || images?.background || images?.square || images?.poster
  const uri = resolvePlaylistImage(image, _contentType, width, height)
  return <TileImage uri={uri} width={width} height={height} borderRadius={s(4)} contentFit="cover" />
}
