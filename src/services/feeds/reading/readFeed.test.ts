/*
 * Checks how the bytes of a feed become podcasts and news, mostly from end to end. Small helpers
 * wrap a piece of XML in a minimal RSS or Atom document, encode it and pass it to `readFeed`, so a
 * test states little more than an item and what the page gets from it. Durations, keys, dates and
 * sanitizing have many small cases and are tested directly. The documents share one feed address,
 * against which the expected URLs are resolved, and one set of operator images, which appear
 * wherever a feed has no image of its own.
 */
import { expect, test } from 'vitest'
import type { FeedNews, FeedPodcast } from '../feed'
import { pubDateToEpoch } from './pubDate'
import { episodeDuration, episodeKeys, readFeed } from './readFeed'
import { sanitizeString } from './sanitizeString'

/**
 * The folder in this path matters: "ep.mp3" resolves to "/talk/ep.mp3", but "/ep.mp3" to the root
 * of the host.
 */
const ADDRESS = 'https://feeds.example/talk/feed.xml'
/**
 * These stay relative in the results, as the operator's images aren't resolved against the feed's
 * address.
 */
const IMAGES = { square: 'own-square.jpg', widescreen: 'own-wide.jpg' }

/**
 * `type` selects the kind of page, and an empty `contentType` leaves the encoding to the document.
 */
const read = (document: string, type: string, contentType = '') =>
  readFeed({ bytes: new TextEncoder().encode(document), contentType, source: { url: ADDRESS, type, images: IMAGES } })
const podcast = (document: string) => read(document, 'Podcast') as FeedPodcast
const news = (document: string) => read(document, 'News') as FeedNews
/**
 * The prefixes `media:` and `itunes:` need no declaration here, because the parser keeps them as
 * part of the element names.
 */
const rss = (items: string, channel = '') => `<rss version="2.0"><channel>${channel}${items}</channel></rss>`
const atom = (entries: string, feed = '') => `<feed xmlns="http://www.w3.org/2005/Atom">${feed}${entries}</feed>`
const firstEpisode = (item: string) => podcast(rss(`<item>${item}</item>`)).episodes[0]
const firstEntry = (entry: string) => podcast(atom(`<entry>${entry}</entry>`)).episodes[0]
const firstArticle = (item: string) => news(rss(`<item>${item}</item>`)).newsItems[0]

// Only texts made of digits are seconds: 3725 is 1 hour, 2 minutes and 5 seconds. Others are
// returned unchanged.
test.each([
  ['3725', '1:02:05'],
  ['65', '01:05'],
  ['0', '00:00'],
  ['45:30', '45:30'],
  ['', ''],
  [undefined, undefined],
])('the duration "%s" is displayed as "%s"', (written, shown) => expect(episodeDuration(written)).toBe(shown))

test('the key of an episode is the hash of its path, and of its query if other episodes share the path', () => {
  // Each list has a single URL, so host, query and fragment don't count, and a space equals its
  // escaped form "%20".
  expect(episodeKeys(['https://a.example/ep%201.mp3?id=1'])).toEqual(episodeKeys(['https://b.example/ep 1.mp3#2']))
  // Saved progress depends on these exact values.
  const one = 'https://a.example/show/one.mp3?v=1'
  // The first two aren't URLs and share the key of an empty path. The repeated URL has the same
  // query twice, which isn't a conflict, so its path is still hashed alone.
  expect(episodeKeys(['', 'no address', one, one])).toEqual(['0', '0', '3532731954', '3532731954'])
  // Two queries for "/play" bring the query into the keys of these two, while the third path keeps
  // its key.
  const [first, second, other] = episodeKeys(['https://a.example/play?id=1', 'https://a.example/play?id=2', one])
  expect(first).not.toBe(second)
  expect(other).toBe('3532731954')
})

// The valid dates are the same instant, 04:00 GMT: 06:00 at +02:00, 05:00 in BST, 09:30 in IST and
// 00:00 in EDT. `OFFSETS` has no entry for EDT, so that one relies on the engine's own parser. An
// unknown zone makes the whole date invalid.
test.each([
  ['Tue, 10 Jun 2003 04:00:00 GMT', 1055217600],
  ['2003-06-10T06:00:00+02:00', 1055217600],
  ['Tue, 10 Jun 2003 06:00:00 CEST', 1055217600],
  ['Tue, 10 Jun 2003 05:00 AM BST', 1055217600],
  ['Tue, 10 Jun 2003 09:30:00 IST', 1055217600],
  ['Tue, 10 Jun 2003 00:00:00 EDT', 1055217600],
  ['Tue, 10 Jun 2003 04:00:00 XYZ', undefined],
  ['soon', undefined],
  ['', undefined],
])('the date "%s" is parsed as %s', (text, epoch) => expect(pubDateToEpoch(text)).toBe(epoch))

// Entities are decoded before tags are removed, so escaped tags disappear too. "<3" stays, because
// the name of a tag must begin with a letter. An element that is never closed hides the rest of
// the text, and a value that isn't a string gives an empty text.
test.each([
  ['Tom &amp; Jerry', 'Tom & Jerry'],
  ['a &lt;b&gt;bold&lt;/b&gt; word', 'a bold word'],
  ['<p>One</p>\n  <p>Two<br>lines</p>', 'One\n\nTwo\nlines'],
  ['<script>alert(1)</script><STYLE>p { }</STYLE >text<!-- a > b -->', 'text'],
  ['Under a <3 and over --> it', 'Under a <3 and over --> it'],
  ['<script>never closed', ''],
  ['null', ''],
  [2024, ''],
])('%s is sanitized to %j', (written, text) => expect(sanitizeString(written)).toBe(text))

test('the time for sanitizing broken markup is proportional to its length', () => {
  const start = performance.now()
  // Three of these parts contain no ">" after decoding, so `withoutMarkup` doesn't search them at
  // all. "<script>" and "<!-- >" end with one and are scanned as a whole, inside an element or
  // comment that never ends.
  for (const part of ['<a', '<script>', '<!--', '&lt;', '<!-- >']) sanitizeString(part.repeat(100_000))
  expect(performance.now() - start).toBeLessThan(3000)
})

test("the texts of an item lose their markup, but aren't converted to numbers", () => {
  // "&amp;amp;" is decoded twice, by `extractMarkup` to "&amp;" and by `sanitizeString` to "&".
  // The CDATA section skips the first decoding.
  const texts = '<title>007</title><description>Now <b>with</b> words &amp;amp; <![CDATA[<i>more</i>]]></description>'
  expect(firstEpisode(texts)).toMatchObject({ title: '007', description: 'Now with words & more' })
  // The title of a channel isn't a stop node, so 2024 arrives as a number, for which
  // `sanitizeString` returns an empty text.
  const channel = '<title>2024</title><description>All <i>of</i> it</description>'
  expect(podcast(rss('', channel))).toMatchObject({ title: '', description: 'All of it', episodes: [] })
  // The attribute turns the title into a record, whose "#text" is read by `factsOf`.
  expect(podcast(atom('', '<title type="text">Notes</title>'))).toMatchObject({ title: 'Notes' })
})

// "&#38;" must be decoded before the URL is resolved. Other protocols than http and https give an
// empty URL.
test.each([
  ['/ep.mp3?a=1&#38;b=2', 'https://feeds.example/ep.mp3?a=1&b=2'],
  ['ep.mp3', 'https://feeds.example/talk/ep.mp3'],
  ['javascript:alert(1)', ''],
  ['file:///etc/passwd', ''],
])('the address %s is resolved to "%s"', (written, url) =>
  expect(firstEpisode(`<enclosure url="${written}" type="audio/mpeg"/>`)?.url).toBe(url),
)

test('an episode plays its enclosure, or else its media element, or else the linked file', () => {
  const media = '<media:content url="https://a.example/media.mp3" type="audio/mp4"/>'
  // The enclosure without an address still wins over the media element, so the episode has no file
  // to play.
  expect(firstEpisode(`<enclosure length="0"/>${media}`)?.url).toBe('')
  expect(firstEpisode(media)).toMatchObject({ url: 'https://a.example/media.mp3', mimeType: 'audio/mp4' })
  const link = '<id>one</id><link rel="alternate" href="/page"/><link rel="enclosure" href="/ep.mp3"/>'
  expect(firstEntry(link)).toMatchObject({ uid: 'one', url: 'https://feeds.example/ep.mp3' })
  // In Atom, the media element comes first, even though the link is written before it.
  expect(firstEntry(link + media)?.url).toBe('https://a.example/media.mp3')
  // The XHTML is kept as raw text by the stop nodes, and it becomes the description because there
  // is no summary.
  expect(firstEntry('<content type="xhtml"><div><p>Long</p> text</div></content>')?.description).toBe('Long\n\ntext')
})

const cover = '<enclosure url="/cover.jpg" type="image/jpeg"/>'

test("an image that is enclosed before the audio becomes the episode's image", () => {
  const expected = { url: 'https://feeds.example/ep.mp3', thumbnail: 'https://feeds.example/cover.jpg' }
  expect(firstEpisode(`${cover}<enclosure url="/ep.mp3" type="audio/mpeg"/>`)).toMatchObject(expected)
  // Without types, the ending ".jpg" alone marks the enclosure as an image, so the media element
  // becomes the file to play.
  expect(firstEpisode('<enclosure url="/cover.jpg"/><media:content url="/ep.mp3"/>')).toMatchObject(expected)
  const links = '<link rel="enclosure" href="/cover.jpg" type="image/jpeg"/><link rel="enclosure" href="/ep.mp3"/>'
  expect(firstEntry(links)).toMatchObject(expected)
  // An article has no file to play, but it uses the same enclosure as its image.
  expect(firstArticle(cover)?.image).toBe(expected.thumbnail)
})

// The text in the second case begins with "href=" and not with "http", so `resolveItunes` ignores
// it.
test("an episode shows its own image, or else the operator's", () => {
  expect(firstEpisode('<itunes:image href="/ep.jpg"/>')?.thumbnail).toBe('https://feeds.example/ep.jpg')
  // Some feeds write the attribute as a text.
  expect(firstEpisode('<itunes:image>href=https://a.example/ep.jpg"></itunes:image>')?.thumbnail).toBe('own-square.jpg')
})

test('episodes are sorted newest first, undated ones last, and have unique ids even if they share a key', () => {
  // All items share the path "/play" without a query, which gives them the same key.
  const item = (title: string, date: string) =>
    `<item><title>${title}</title><pubDate>${date}</pubDate><enclosure url="/play"/></item>`
  // "someday" can't be parsed, so this item has no date and must come last.
  const items = item('old', '1 Jan 2024') + item('never', 'someday') + item('new', '3 Jan 2024')
  const { episodes } = podcast(rss(items))
  expect(episodes.map(({ title }) => title)).toEqual(['new', 'old', 'never'])
  expect(new Set(episodes.map(({ uid }) => uid)).size).toBe(1)
  // Counted from the end, "never" keeps the plain key, "old" gets the suffix "-2" and "new" gets
  // "-3".
  expect(new Set(episodes.map(({ entryId }) => entryId)).size).toBe(3)
  // A new episode doesn't change the ids of the others.
  const { episodes: later } = podcast(rss(item('newest', '9 Jan 2024') + items))
  expect(later.slice(1).map(({ entryId }) => entryId)).toEqual(episodes.map(({ entryId }) => entryId))
})

test('categories are plain texts without duplicates', () => {
  // The attribute makes the first category a record, the third is a duplicate, and the empty one
  // must be dropped.
  const category = '<category domain="x">A</category><category>B</category><category>A</category><category/>'
  expect(podcast(rss('', category)).categories).toEqual(['A', 'B'])
  expect(firstArticle(category)?.genres).toEqual(['A', 'B'])
  const itunes = '<itunes:category text="Society &amp; Culture"><itunes:category text="Inner"/></itunes:category>'
  // An iTunes category replaces the plain ones instead of joining them, and the nested "Inner"
  // isn't read.
  expect(podcast(rss('', category + itunes)).categories).toEqual(['Society & Culture'])
})

const image = (name: string, size: number, medium = 'image') =>
  `<media:content url="/${name}.jpg" medium="${medium}" width="${size}"/>`
const thumbnail = (name: string, size: number) => `<media:thumbnail url="/${name}.jpg" width="${size}"/>`

// In the second case, the film is the widest at 2000, but its medium is "video", so the image of
// 1200 wins over that of 300.
test.each([
  [
    'the smallest image of a group',
    `<media:group>${thumbnail('large', 640)}${thumbnail('small', 120)}</media:group>`,
    'small',
  ],
  [
    'the largest image outside a group',
    image('small', 300) + image('large', 1200) + image('film', 2000, 'video'),
    'large',
  ],
  ['a thumbnail', thumbnail('only', 100), 'only'],
])('an article shows %s', (_, media, name) =>
  expect(firstArticle(media)?.image).toBe(`https://feeds.example/${name}.jpg`),
)

test("an article without an image shows the operator's, and one without a summary shows its full text", () => {
  // Articles fall back to the wide image, where episodes get the square one.
  const content = '<content:encoded><![CDATA[<p>All of it</p>]]></content:encoded><dc:creator>Ann</dc:creator>'
  expect(firstArticle(content)).toMatchObject({ image: 'own-wide.jpg', description: 'All of it', author: 'Ann' })
})

test("an entry shows its publication date, or else its last change, and its image, or else the operator's", () => {
  const firstNews = (entry: string) => news(atom(`<entry>${entry}</entry>`)).newsItems[0]
  const changed = '<updated>2003-06-10T04:00:00Z</updated>'
  expect(firstNews(changed)).toMatchObject({ publishedAt: 1055217600, image: 'own-wide.jpg' })
  // One second earlier than the update, so the result shows which of the two dates was used.
  expect(firstNews(`${changed}<published>2003-06-10T03:59:59Z</published>`)?.publishedAt).toBe(1055217599)
  expect(firstArticle('<media:content url="/ep.mp3" type="audio/mpeg"/>')?.image).toBe('own-wide.jpg')
})

test('a feed is decoded with its own encoding', () => {
  // Writes each letter as one byte, as in Latin-1: "é" becomes the byte 233, which isn't valid
  // UTF-8 on its own.
  const bytesOf = (text: string) => Uint8Array.from(text, letter => letter.charCodeAt(0))
  const titleOf = (bytes: Uint8Array, contentType: string) =>
    readFeed({ bytes, contentType, source: { url: ADDRESS } }).title
  const document = (declared: string) => `<?xml version="1.0" encoding="${declared}"?>${rss('', '<title>Café</title>')}`
  expect(titleOf(bytesOf(document('ISO-8859-1')), 'text/xml')).toBe('Café')
  // The declaration is wrong here, and the charset of the content type must win over it.
  expect(titleOf(bytesOf(document('utf-8')), 'text/xml; charset=windows-1252')).toBe('Café')
  // The byte order mark must win over both the content type and the declaration, which name
  // Latin-1 for UTF-8 bytes.
  const marked = new TextEncoder().encode(`\ufeff${document('ISO-8859-1')}`)
  expect(titleOf(marked, 'text/xml; charset=latin1')).toBe('Café')
  // An encoding with an unknown name must not fail; the bytes are read as UTF-8.
  expect(titleOf(new TextEncoder().encode(document('klingon')), '')).toBe('Café')
})

// The parser may accept these texts, but none has a `channel` within `rss` or a `feed` at its
// root.
test.each([
  ['<html><body>Moved</body></html>'],
  ['<rdf:RDF><channel/></rdf:RDF>'],
  ['<rss/>'],
  ['{"error":404}'],
  [''],
])('%s is rejected as a feed', document =>
  expect(() => podcast(document)).toThrow('Failed to parse feed: Unrecognized feed format. Expected RSS or Atom feed.'),
)

test('a malicious feed is rejected, or becomes harmless text', () => {
  const entity = (value: string) => `<!DOCTYPE rss [<!ENTITY a ${value}>]>`
  const many = (count: number) => rss('', `<title>${'&a;'.repeat(count)}</title>`)
  // One expansion more than `maxTotalExpansions` allows.
  expect(() => podcast(entity('"x"') + many(100_001))).toThrow('Failed to parse feed')
  // Just 2000 expansions, but of 9000 letters each: 18 million in total, above the
  // `maxExpandedLength` of 10 million.
  expect(() => podcast(entity(`"${'x'.repeat(9000)}"`) + many(2000))).toThrow('Failed to parse feed')
  // Opens 5000 elements within each other and closes none of them.
  expect(() => podcast(rss(`<item>${'<a>'.repeat(5000)}</item>`))).toThrow('Failed to parse feed')
  // Standard entities don't count towards the limit.
  expect(podcast(rss('', `<title>${'&lt;'.repeat(100_001)}</title>`)).title).toHaveLength(100_001)

  let title: string | undefined
  try {
    title = podcast(entity('SYSTEM "file:///etc/passwd"') + many(1)).title
  } catch {}
  // Accepts both outcomes: after an error the title is undefined, otherwise the reference must
  // still be there as plain text.
  expect(title ?? '&a;').toBe('&a;')
  try {
    podcast(rss('<__proto__><polluted>1</polluted></__proto__><constructor>2</constructor>'))
  } catch {}
  // A new object would inherit `polluted` if parsing had changed the prototype that objects share.
  expect(({} as { polluted?: unknown }).polluted).toBeUndefined()
})
