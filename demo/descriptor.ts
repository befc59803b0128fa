// Builds a package's descriptor from the files in data/descriptor. Colours are defined in palette.json, and referred to
// as {name}.
import { readData } from './files'

type Json = string | number | boolean | null | Json[] | JsonRecord
type JsonRecord = { [key: string]: Json }
/**
 * Keyed by the name that `like` and the entries of a screen use.
 */
type Presets = Record<string, JsonRecord>
/**
 * Each key names a preset, and its value holds what this screen changes in that preset.
 */
type Element = Record<string, JsonRecord>
type Screen = { header?: Element[]; hero?: Element[]; content?: Element[]; footer?: JsonRecord[] }
type Screens = Record<string, Screen>

const isRecord = (value: Json | undefined): value is JsonRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

// Merges objects recursively. Other values are replaced, and null removes a key.
function applyPatch(base: JsonRecord, patch: JsonRecord): JsonRecord {
  // The copy is needed because `base` can be a preset from `resolvedPresets`, which other elements
  // share. Branches that the patch doesn't touch are still shared with the result, so don't modify
  // a result in place.
  const result = { ...base }
  for (const [key, value] of Object.entries(patch)) {
    const previous = result[key]
    // Only keys of merged objects are removed this way. Where the base has no object to merge
    // with, the patch's value is taken over as it is, including any null inside it. Lists are
    // replaced as a whole, not joined.
    if (value === null) delete result[key]
    else result[key] = isRecord(previous) && isRecord(value) ? applyPatch(previous, value) : value
  }
  return result
}

// An object whose key `like` names a preset begins with the preset's keys.
function resolvePresets<T extends Json>(value: T, presets: Presets): T
function resolvePresets(value: Json, presets: Presets): Json {
  if (Array.isArray(value)) return value.map(item => resolvePresets(item, presets))
  if (!isRecord(value)) return value
  const { like, ...rest } = value
  // Nulls pass through here unchanged, so that `applyPatch` can still use them to remove keys of
  // the preset. With the preset { a: 1, b: 2 }, an object with that `like`, b: null and c: 3
  // becomes { a: 1, c: 3 }.
  const ownValues = Object.fromEntries(Object.entries(rest).map(([key, item]) => [key, resolvePresets(item, presets)]))
  return typeof like === 'string' ? applyPatch(getPreset(like, presets), ownValues) : ownValues
}

/**
 * The key is the preset object and not its name. `readData` parses the file anew for each
 * descriptor, so an edited elements.json never meets old results, and entries of earlier
 * descriptors can be garbage collected.
 */
const resolvedPresets = new WeakMap<JsonRecord, JsonRecord>()

function getPreset(name: string, presets: Presets): JsonRecord {
  const preset = presets[name]
  if (!preset) throw new Error(`elements.json has no "${name}"`)
  // A preset can itself have a `like`, which leads back to this function. The result is stored
  // only after that, so presets must not refer to each other in a circle.
  const resolved = resolvedPresets.get(preset) ?? resolvePresets(preset, presets)
  resolvedPresets.set(preset, resolved)
  return resolved
}

// Titles are written as { "English": "Films" } in the data, but the application expects a list.
function withTitleLists(value: Json): Json {
  if (Array.isArray(value)) return value.map(withTitleLists)
  if (!isRecord(value)) return value
  // A tagline's entries also get the key `title`: { "English": "A", "Deutsch": "B" } becomes two
  // objects with `language` and `title`. A title that is already a string or a list has no
  // languages to split and takes the ordinary path.
  return Object.fromEntries(
    Object.entries(value).map(([key, item]) => [
      key,
      (key === 'title' || key === 'tagline') && isRecord(item)
        ? Object.entries(item).map(([language, title]) => ({ language, title }))
        : withTitleLists(item),
    ]),
  )
}

function screenList(screens: Screens, presets: Presets): Json[] {
  // A screen without one of these lists gets an empty list.
  const elements = (list: Element[] = []) =>
    list.map(entry =>
      Object.fromEntries(
        Object.entries(entry).map(([key, overrides]) => [
          key,
          applyPatch(getPreset(key, presets), resolvePresets(overrides, presets)),
        ]),
      ),
    )
  // Footer entries are passed on without looking up presets. `rest` keeps the screen's other
  // settings.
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
  // A plain lookup would also find inherited names such as "constructor".
  if (!Object.hasOwn(variants, packageId)) return undefined
  // These two are taken out because they are worked into the navigators and screens below. What
  // remains is merged over the finished descriptor.
  const { navigatorType, screens: variantScreens, ...changes } = variants[packageId] ?? {}
  const presets = await read<Presets>('elements')
  const app = await read('app')
  const navigator = await read('navigator')

  // A variant's screen replaces the whole default screen of the same type, whereas `changes` is
  // merged key by key. The variant's navigator type is applied last, so it wins over the type of
  // each device.
  const descriptor = applyPatch(
    {
      ...app,
      navigators: Object.fromEntries(
        Object.entries(app.navigators as JsonRecord).map(([device, settings]) => [
          device,
          applyPatch(navigator, { ...(settings as JsonRecord), ...(navigatorType && { type: navigatorType }) }),
        ]),
      ),
      theme: await read('theme'),
      components: await read('components'),
      authentication: resolvePresets(await read('authentication'), presets),
      screens: screenList({ ...(await read<Screens>('screens')), ...variantScreens }, presets),
      extrascreens: screenList(await read<Screens>('extrascreens'), presets),
    },
    applyPatch({ branding: { packageid: packageId } }, changes),
  )
  // `origin` comes last, so a colour of that name can't replace it.
  const values: Record<string, string> = { ...(await read<Record<string, string>>('palette')), origin }
  return withTitleLists(replacePlaceholders(descriptor, values))
}

function replacePlaceholders(value: Json, values: Record<string, string>): Json {
  // Unknown names keep their braces. The text is scanned once, so a placeholder inside a palette
  // value isn't replaced.
  if (typeof value === 'string') return value.replace(/\{(\w+)\}/g, (whole, name) => values[name] ?? whole)
  if (Array.isArray(value)) return value.map(item => replacePlaceholders(item, values))
  if (!isRecord(value)) return value
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, replacePlaceholders(item, values)]))
}
