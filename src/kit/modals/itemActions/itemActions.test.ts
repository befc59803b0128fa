import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { expect, test } from 'vitest'
import { buildItemActions } from './itemActions'

const pressed = { onPress() {} }

test('the actions have a fixed sequence, and only toggles keep the menu open', () => {
  expect(buildItemActions({ testIDPrefix: 'menu' })).toEqual([])
  const all = buildItemActions({
    testIDPrefix: 'menu',
    remove: pressed,
    trailer: pressed,
    info: pressed,
    favorite: { isFavorite: true, onToggle() {} },
    download: { ...pressed, icon: faPlay, labelKey: 'pause' },
    addToPlaylist: { ...pressed, label: 'Add the album' },
    play: pressed,
  })
  const mark = ({ keepOpen, danger }: (typeof all)[number]) => (keepOpen ? ' stays' : danger ? ' warns' : '')
  expect(all.map(row => `${row.testID}: ${row.label ?? row.labelKey}${mark(row)}`)).toEqual([
    'menu_play: play',
    'menu_add_to_playlist: Add the album',
    'menu_download: pause stays',
    'menu_favorite: remove_from_favorites stays',
    'menu_info: more_info',
    'menu_trailer: trailer',
    'menu_remove: remove_from_playlist warns',
  ])
})
