// One page for each element of the descriptor, and for each look that the demo's packages give it.
import { descriptorOf } from '../../demo/descriptor'
import { readData } from '../../demo/files'
import type { AppDescriptor, ScreenDescriptor } from '../../src/schemas/descriptor'
import { contentShapes, heroShapes } from '../../src/schemas/descriptor/entries'
import { HeaderSchema } from '../../src/schemas/descriptor/header'
import { PAGE_OPENERS, type PageName } from './pageOpeners'

type Part = 'header' | 'hero' | 'content'
type Element = { type?: string }
export type Sample = { name: string; part: Part; kind: string; page: PageName; screen: ScreenDescriptor }

const { type, ...headerShapes } = HeaderSchema.shape
const KEYS: Record<Part, readonly string[]> = {
  header: Object.keys(headerShapes),
  hero: Object.keys(heroShapes),
  content: Object.keys(contentShapes),
}

/** Home is open behind every page, and the loader is over at once. */
const UNFIT: readonly string[] = ['Home', 'Loader']

function pageOf(screenType: string): PageName | undefined {
  const names = [screenType, screenType.replace(/ Details$/, ''), screenType.replaceAll(' ', '_')]
  return names.find((name): name is PageName => name in PAGE_OPENERS && !UNFIT.includes(name))
}

/** A screen needs some content, and this element draws none. */
const NO_CONTENT = [{ survey: {} }]

/** The element alone, but for what a header stands above. */
function screenOf(part: Part, kind: string, element: Element, screen: ScreenDescriptor): ScreenDescriptor {
  const entry = { [kind]: element }
  // Logos and bars belong to a page that shows something else.
  const content = /^(logo|search|filterb)/.test(kind) ? [entry, ...(screen.content ?? [])] : [entry]
  const around = part === 'header' ? screen.content : NO_CONTENT
  return { ...screen, header: [], hero: [], content: around, [part]: part === 'content' ? content : [entry] }
}

export async function elementSamples(origin: string): Promise<Sample[]> {
  const packages = Object.keys(await readData<object>('descriptor/variants.json'))
  const descriptors = await Promise.all(packages.map(name => descriptorOf(name, origin) as Promise<AppDescriptor>))
  const screens = descriptors.flatMap(({ screens = [], extrascreens = [] }) => [...screens, ...extrascreens])
  const series = screens.find(screen => screen.type === 'Series')!

  // A search finds nothing by itself.
  const others = screens.filter(screen => screen.type !== 'Search')
  const inOrder = [...others.filter(screen => pageOf(screen.type!)), ...others, ...screens]

  const samples = new Map<string, Sample>()
  const elements = new Map<string, Element>()
  const add = (part: Part, kind: string, element: Element, screen: ScreenDescriptor) => {
    const name = [part, kind, element.type].filter(Boolean).join(' ')
    const page = pageOf(screen.type!)
    if (!samples.has(name)) {
      const alone = screenOf(part, kind, element, page ? screen : series)
      samples.set(name, { name, part, kind, page: page ?? 'Series', screen: alone })
    }
    elements.set(kind, element)
  }
  for (const part of ['header', 'hero', 'content'] as const) {
    for (const screen of inOrder) {
      for (const entry of screen[part] ?? []) {
        for (const kind of KEYS[part].filter(kind => kind in (entry ?? {}))) {
          add(part, kind, entry![kind as keyof typeof entry] as Element, screen)
        }
      }
    }
    // No package has these here: they look as elsewhere.
    const found = new Set([...samples.values()].filter(sample => sample.part === part).map(({ kind }) => kind))
    for (const kind of KEYS[part]) if (!found.has(kind)) add(part, kind, elements.get(kind) ?? {}, series)
  }
  return [...samples.values()]
}
