/*
 * Opens a dialog of any configured type from a wall of buttons and reports the answer. The
 * modules' adapters, an owner and a profile are set up at import, before the page can render. A
 * button stores its type in `shown`, from which each render derives the props of the single Modal.
 * The handlers made by `choose` clear `shown`, which unmounts the dialog, and store the name of
 * the answer for the line at the top.
 */
import { useState } from 'react'
import { getFontSize } from '../../src/base/app/layout/fontSize'
import { s } from '../../src/base/app/layout/sizes'
import { useFocusEffectBackHandler } from '../../src/base/app/routes/backHandler'
import { deviceStore } from '../../src/base/app/stores/deviceStore'
import { profileStore } from '../../src/base/app/stores/profileStore'
import { ScreenWrapper } from '../../src/kit/components/ScreenWrapper'
import { Text } from '../../src/kit/components/texts/Text'
import { ScrollView } from '../../src/kit/focus/scrolling/ScrollView'
import { Modal, type ModalProps, type ModalType } from '../../src/kit/modals/Modal'
import { MODAL_CONFIGS } from '../../src/kit/modals/questions/configs'
import { useGlobalStyles } from '../../src/kit/styles/globalStyles'
import { registerAdapters } from '../../src/services/content/adapters/registerAdapters'
import { setOwner } from '../../src/services/profiles/owner'
import { Button } from '../Button'

deviceStore.setState({ clockSetting: 'HH:mm' })

// The quick menu changes the lists of a profile, so it needs an account and a profile.
registerAdapters()
setOwner('trial')
profileStore.getState().setProfile({ id: 'a1' })

/**
 * The configured types come first, so a new entry in `MODAL_CONFIGS` gets a button by itself.
 * "short description" exists only on this page and is turned into "description" before it reaches
 * the Modal.
 */
const types = [...Object.keys(MODAL_CONFIGS), 'description', 'short description', 'quickmenu'] as const
/**
 * Only the types listed here get a title or a timer. For the others the lookup gives undefined.
 */
const TITLES: Record<string, string> = { remove_download: 'The Lighthouse at the End of the World' }
const SECONDS: Record<string, number> = { exit: 5, sleeptimer: 10 }

/**
 * JavaScript counts months from zero, so 2 is March. The time is local, and the division turns
 * milliseconds into seconds: from 20:00 to 21:30 is 5400.
 */
const unixSeconds = (hours: number, minutes: number) => new Date(2026, 2, 2, hours, minutes).getTime() / 1000
const program = {
  n: 'The Night Train',
  d: 'A conductor finds a passenger who has no ticket, no name and no destination. By the time the train reaches the border, half of the carriage wants to know who she is, and the other half wants to forget it.',
  s: unixSeconds(20, 0),
  e: unixSeconds(21, 30),
}

const paragraph =
  'In the winter of 1911 a keeper is sent to a lighthouse that stands on no chart. The supply ship is to come back in spring. In the logbook he finds the entries of his predecessor, who wrote of a second light, far out, that answered every signal.'
const film = { title: 'The Lighthouse at the End of the World', description: paragraph }
/**
 * Repeats the paragraph twelve times with a line break between the copies and one at each end, so
 * the text is long enough to need scrolling.
 */
const book = { ...film, description: `\n${Array(12).fill(paragraph).join('\n')}\n` }

// Opens dialogs of many types, and shows which button was pressed last.
export default function Modals() {
  const { getModal } = useGlobalStyles()
  // Undefined means that no dialog is open.
  const [shown, setShown] = useState<(typeof types)[number]>()
  const [lastChoice, setLastChoice] = useState('none')
  const [backs, setBacks] = useState(0)
  useFocusEffectBackHandler(() => {
    setBacks(count => count + 1)
    return true
  }, [])

  // Returns a handler and does nothing itself when it is called during a render. After
  // `choose('submit2')` runs as a handler, the dialog is gone and the top line starts with
  // "Answer: submit2".
  const choose = (name: string) => () => {
    setShown(undefined)
    setLastChoice(name)
  }
  // This object is built on every render, also while `shown` is undefined, which the cast hides
  // from the type check. The Modal is rendered only when `shown` is set. Both description types
  // share one modal type and differ in their data: `book` is the long text and `film` the single
  // paragraph.
  const props = {
    type: (shown === 'short description' ? 'description' : shown) as ModalType,
    styling: getModal('dialog'),
    testID: 'dialog',
    title: shown && TITLES[shown],
    data: shown === 'description' ? book : shown === 'quickmenu' ? { _id: 'film', _contentType: 'Movies' } : film,
    program,
    error: 'The user name or the password is wrong.',
    timerTime: shown && SECONDS[shown],
    submitChoice: choose('submit'),
    submitChoice2: choose('submit2'),
    setShowModal: choose('close'),
  } as ModalProps
  return (
    <ScreenWrapper style={{ flex: 1, padding: s(30), gap: s(20) }}>
      <Text
        style={{ color: '#8e9ab8', fontSize: getFontSize('text-base') }}
      >{`Answer: ${lastChoice}. Back pressed: ${backs}`}</Text>
      <ScrollView contentContainerStyle={{ flexDirection: 'row', flexWrap: 'wrap', gap: s(10), padding: s(4) }}>
        {types.map(type => {
          // The quick menu gets this as its long press and has no handler for a short one. All
          // other types open on a normal press.
          const open = () => setShown(type)
          return (
            <Button
              key={type}
              name={type === 'quickmenu' ? 'quickmenu (hold OK)' : type}
              focusKey={type}
              {...(type === 'quickmenu' ? { onLongPress: open } : { onPress: open })}
              style={{ width: s(170) }}
            />
          )
        })}
      </ScrollView>
      {shown && <Modal {...props} />}
    </ScreenWrapper>
  )
}
