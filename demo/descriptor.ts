// Puts the descriptor of a package together from data/descriptor: its parts, the looks they share, and what a variant
// of the demo changes. Colours stand in palette.json and are written as {name} everywhere else.
import { readData } from './files'

type Json = string | number | boolean | null | Json[] | JsonRecord
type JsonRecord = { [key: string]: Json }
type Looks = Record<string, JsonRecord>
type Element = Record<string, JsonRecord>
type Screen = { header?: Element[]; hero?: Element[]; content?: Element[]; footer?: JsonRecord[] }
type Screens = Record<string, Screen>

const isRecord = (value: Json | undefined): value is JsonRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

// Records are merged, anything else is replaced, and null takes a key away.
function patched(base: JsonRecord, patch: JsonRecord): JsonRecord {
  const result = { ...base }
  for (const [key, value] of Object.entries(patch)) {
    const before = result[key]
    if (value === null) delete result[key]
    else result[key] = isRecord(before) && isRecord(value) ? patched(before, value) : value
  }
  return result
}

// A record that is "like" another one begins with that record's keys.
function filled<T extends Json>(value: T, looks: Looks): T
function filled(value: Json, looks: Looks): Json {
  if (Array.isArray(value)) return value.map(item => filled(item, looks))
  if (!isRecord(value)) return value
  const { like, ...rest } = value
  const own = Object.fromEntries(Object.entries(rest).map(([key, item]) => [key, filled(item, looks)]))
  return typeof like === 'string' ? patched(look(like, looks), own) : own
}

const filledLooks = new WeakMap<JsonRecord, JsonRecord>()

function look(name: string, looks: Looks): JsonRecord {
  const record = looks[name]
  if (!record) throw new Error(`elements.json has no "${name}"`)
  const known = filledLooks.get(record) ?? filled(record, looks)
  filledLooks.set(record, known)
  return known
}

// Titles are written as { "English": "Films" } and sent as the list that the application reads.
function withTitleLists(value: Json): Json {
  if (Array.isArray(value)) return value.map(withTitleLists)
  if (!isRecord(value)) return value
  return Object.fromEntries(
    Object.entries(value).map(([key, item]) => [
      key,
      (key === 'title' || key === 'tagline') && isRecord(item)
        ? Object.entries(item).map(([language, title]) => ({ language, title }))
        : withTitleLists(item),
    ]),
  )
}

function screenList(screens: Screens, looks: Looks): Json[] {
  const elements = (list: Element[] = []) =>
    list.map(entry =>
      Object.fromEntries(
        Object.entries(entry).map(([key, own]) => [key, patched(look(key, looks), filled(own, looks))]),
      ),
    )
  return Object.entries(screens).map(([type, { header, hero, content, footer = [], ...rest }]) => ({
    type,
    header: elements(header),
    hero: elements(hero),
    content: elements(content),
    footer,
    ...rest,
  }))
}

type Variant = JsonRecord & { navigatorType?: string; screens?: Screens }

export async function descriptorOf(packageId: string, origin: string): Promise<Json | undefined> {
  const read = <T = JsonRecord>(name: string) => readData<T>(`descriptor/${name}.json`)
  const variants = await read<Record<string, Variant>>('variants')
  if (!Object.hasOwn(variants, packageId)) return undefined
  const { navigatorType, screens: ownScreens, ...changes } = variants[packageId] ?? {}
  const looks = await read<Looks>('elements')
  const app = await read('app')
  const navigator = await read('navigator')

  const descriptor = patched(
    {
      ...app,
      navigators: Object.fromEntries(
        Object.entries(app.navigators as JsonRecord).map(([device, own]) => [
          device,
          patched(navigator, { ...(own as JsonRecord), ...(navigatorType && { type: navigatorType }) }),
        ]),
      ),
      theme: await read('theme'),
      components: await read('components'),
      authentication: filled(await read('authentication'), looks),
      screens: screenList({ ...(await read<Screens>('screens')), ...ownScreens }, looks),
      extrascreens: screenList(await read<Screens>('extrascreens'), looks),
    },
    patched({ branding: { packageid: packageId } }, changes),
  )
  const values: Record<string, string> = { ...(await read<Record<string, string>>('palette')), origin }
  return withTitleLists(withValues(descriptor, values))
}

function withValues(value: Json, values: Record<string, string>): Json {
  if (typeof value === 'string') return value.replace(/\{(\w+)\}/g, (whole, name) => values[name] ?? whole)
  if (Array.isArray(value)) return value.map(item => withValues(item, values))
  if (!isRecord(value)) return value
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, withValues(item, values)]))
}
