/*
 * Draws a page from the entries of its descriptor: the first multirail element in the content
 * becomes the list of rails, and the hero, if there is one, its header. Without such an element
 * nothing is drawn, not even the hero.
 */
import { PageHero } from '../hero/PageHero'
import { useHasHero } from '../hero/useHasHero'
import { type ElementEntries, elementsOf } from '../schemas/descriptor/elements'
import { Multirail } from './Multirail'
import { isMultirailKey, resolveComponentType } from './railElements'
import { rowKey } from './rowFocus'

type Props = { hero: ElementEntries; content: ElementEntries; refreshNonce?: number }

/** A page whose rails are the categories of a type, below its hero. */
export function MultirailLayout({ hero, content, refreshNonce }: Props) {
  const hasHero = useHasHero(hero)
  const element = elementsOf(content).find(({ kind }) => isMultirailKey(kind))
  if (!element) return null
  const { kind, styling } = element
  // The key changes when a hero comes or goes, so the list mounts anew and settles its first focus
  // again.
  return (
    <Multirail
      key={hasHero ? 'under a hero' : 'alone'}
      styling={styling}
      railType={kind}
      componentType={resolveComponentType(kind)}
      refreshNonce={refreshNonce}
      hasPreferredFocus={!hasHero}
      ListHeaderComponent={hasHero && <PageHero hero={hero} nextFocusUp="top-menu" nextFocusDown={rowKey(0)} />}
    />
  )
}
