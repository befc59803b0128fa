import { useIsFocusAwaited } from '../../components/FocusableLoader'
import { PageHero } from '../../hero/PageHero'
import { useHasHero } from '../../hero/useHasHero'
import { type ElementEntries, elementsOf } from '../../schemas/descriptor/elements'
import { isMultirailKey, resolveComponentType } from '../railElements'
import { rowKey } from '../rowFocus'
import { Multirail } from './Multirail'

type Props = { hero: ElementEntries; content: ElementEntries; refreshNonce?: number }

/** A page whose rails are the categories of a type, below its hero. */
export function MultirailLayout({ hero, content, refreshNonce }: Props) {
  const { hasHero, onEmptyHero } = useHasHero(hero)
  // A hero that answers late leaves the focus with a viewer who has gone to the menu meanwhile.
  const takesFocus = useIsFocusAwaited()
  const element = elementsOf(content).find(({ kind }) => isMultirailKey(kind))
  if (!element) return null
  const { kind, styling } = element
  return (
    <Multirail
      key={hasHero ? 'under a hero' : 'alone'}
      styling={styling}
      railType={kind}
      componentType={resolveComponentType(kind)}
      refreshNonce={refreshNonce}
      hasPreferredFocus={!hasHero}
      extraData={takesFocus}
      ListHeaderComponent={
        hasHero && (
          <PageHero
            hero={hero}
            hasPreferredFocus={takesFocus}
            nextFocusUp="top-menu"
            nextFocusDown={rowKey(0)}
            onEmpty={onEmptyHero}
          />
        )
      }
    />
  )
}
