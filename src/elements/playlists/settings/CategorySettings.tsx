/*
 * Draws a dialog for managing the categories of one screen: switches for the two saved lists, and
 * steps that add, rename, fill or delete the viewer's own categories. A single `step` value picks
 * the view, and steps about a category carry its name, which is what the service functions take to
 * find it. Backing out of a rename or deletion returns to that category, while completing one
 * returns to the opening step. The category rows are derived from the profile store, so this
 * component keeps no list of its own.
 */
import { faTrashCan } from '@fortawesome/free-regular-svg-icons/faTrashCan'
import { faFolder } from '@fortawesome/free-solid-svg-icons/faFolder'
import { faPen } from '@fortawesome/free-solid-svg-icons/faPen'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { useMemo, useState } from 'react'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { DeleteQuestion, DialogRow, DialogRows, DialogStep, NameForm } from '../../../kit/modals/dialogComponents'
import {
  createCategory,
  currentCustomCategory,
  customCategoryNames,
  deleteCategory,
  renameCategory,
  toggleListCategory,
} from '../../../services/playlists/categories'
import { CategoryContentPicker } from './CategoryContentPicker'
import { SavedListSwitch } from './SavedListSwitch'

export type CategoryStep = 'parameters' | 'addContent'

/**
 * `name` exists just on the steps that act on a category, so the compiler rejects such a step
 * without a name.
 */
type Step =
  | { kind: 'parameters' | 'addCategory' }
  /** Steps for one of the viewer's own categories. */
  | { kind: 'category' | 'renameCategory' | 'deleteCategory' | 'addContent'; name: string }

type Props = { menu?: CategoryStep; onClose: () => void }

export function CategorySettings({ menu, onClose }: Props) {
  const current = useCurrentScreenName()
  // The dialog belongs to the screen on which it was opened.
  const [screen] = useState(current)
  // Kept in state so that the object stays the same between renders, because `backToStart`
  // compares steps by identity. With `menu` set to 'addContent' and a current custom category, the
  // dialog opens directly on its content picker. Without such a category it opens on the
  // parameters.
  const [firstStep] = useState((): Step => {
    const name = currentCustomCategory(screen)
    return menu === 'addContent' && name ? { kind: menu, name } : { kind: 'parameters' }
  })
  const [step, setStep] = useState(firstStep)
  const stored = useProfileStore(state => state.profileStripped?.customCategories)
  // Depends on the stored categories, so a change to them in the profile store refreshes the rows.
  const names = useMemo(() => customCategoryNames(screen, stored), [screen, stored])
  // Keeps the focus near the category that was opened last.
  const [openedIndex, setOpenedIndex] = useState<number>()
  // Clamped because the opened category may have been deleted. With three categories, deleting the
  // one at index 2 leaves two names and focuses index 1. Deleting the sole category gives -1,
  // which sends the focus to the add button. Undefined means that no category was opened yet, so
  // the first switch takes the focus.
  const focusedIndex = openedIndex === undefined ? undefined : Math.min(openedIndex, names.length - 1)

  // Undefined on the opening step, which therefore gets no back action. Returning must reuse
  // `firstStep` itself, since a new object of the same kind would count as a different step.
  const backToStart = step === firstStep ? undefined : () => setStep(firstStep)
  switch (step.kind) {
    case 'parameters':
      return (
        <DialogStep titleKey="accessibility_category_management">
          <ListSwitches screen={screen} takesFocus={focusedIndex === undefined} />
          <DialogRows>
            {names.map((name, index) => (
              <DialogRow
                key={name}
                hasPreferredFocus={index === focusedIndex}
                testID={`category_parameters_own_${index}`}
                icon={faFolder}
                label={name}
                onPress={() => {
                  // The position is remembered instead of the name, because it stays usable after
                  // a rename or deletion.
                  setOpenedIndex(index)
                  setStep({ kind: 'category', name })
                }}
              />
            ))}
          </DialogRows>
          <DialogRow
            hasPreferredFocus={focusedIndex === -1}
            testID="category_parameters_add"
            icon={faPlus}
            label={getTranslation('add_new_category')}
            onPress={() => setStep({ kind: 'addCategory' })}
          />
        </DialogStep>
      )
    case 'addCategory':
      return (
        <NameForm
          titleKey="add_new_category"
          placeholderKey="category_name"
          submitKey="save"
          onBack={backToStart}
          onSubmit={name => {
            const error = createCategory(screen, name)
            // The picker continues with the trimmed name, so " Kids " becomes "Kids". On an error
            // the step stays as it is and the form receives the error.
            if (!error) setStep({ kind: 'addContent', name: name.trim() })
            return error
          }}
        />
      )
    case 'renameCategory':
      return (
        <NameForm
          titleKey="rename_category"
          placeholderKey="category_name"
          submitKey="change"
          name={step.name}
          onBack={() => setStep({ kind: 'category', name: step.name })}
          onSubmit={name => {
            const error = renameCategory(screen, step.name, name)
            // Returns to the opening step and not to the category, because `step.name` still holds
            // the old name.
            if (!error) setStep(firstStep)
            return error
          }}
        />
      )
    case 'deleteCategory': {
      const onBack = () => setStep({ kind: 'category', name: step.name })
      return (
        <DeleteQuestion
          titleKey="delete_category"
          name={step.name}
          onBack={onBack}
          onCancel={onBack}
          onConfirm={() => {
            deleteCategory(screen, step.name)
            // The category's own step would now refer to a deleted name, so the dialog goes back
            // to the start.
            setStep(firstStep)
          }}
        />
      )
    }
    case 'addContent':
      // If the dialog opened on this step, `backToStart` is undefined and finishing closes the
      // dialog. After a category has just been created, finishing leads back to the parameters.
      return (
        <CategoryContentPicker screen={screen} name={step.name} onBack={backToStart} onDone={backToStart ?? onClose} />
      )
    case 'category': {
      const { name } = step
      return (
        <DialogStep titleKey="accessibility_category_management" subtitle={name} onBack={backToStart}>
          <DialogRow
            hasPreferredFocus
            testID="category_parameters_titles"
            icon={faPlus}
            label={getTranslation('add_content')}
            onPress={() => setStep({ kind: 'addContent', name })}
          />
          <DialogRow
            testID="category_parameters_rename"
            icon={faPen}
            label={getTranslation('rename_category')}
            onPress={() => setStep({ kind: 'renameCategory', name })}
          />
          <DialogRow
            isDanger
            testID="category_parameters_delete"
            icon={faTrashCan}
            label={getTranslation('delete_category')}
            onPress={() => setStep({ kind: 'deleteCategory', name })}
          />
        </DialogStep>
      )
    }
  }
}

/**
 * Draws a switch for each saved list that the enabled features allow. The profile holds a list of
 * screen names for each, and a switch is on when this screen is among them.
 */
function ListSwitches({ screen, takesFocus }: { screen: string; takesFocus: boolean }) {
  const { haveFavorites, haveWatchlist } = useProfileStore(state => state.currentProfile)
  // Both feature hooks run in every render, in the same order. Disabled lists are filtered out
  // afterwards, so no hook call is conditional.
  const lists = [
    {
      list: 'haveFavorites',
      labelKey: 'favorites',
      isAllowed: useIsFeatureEnabled('favorites'),
      screens: haveFavorites,
    },
    {
      list: 'haveWatchlist',
      labelKey: 'watchlist',
      isAllowed: useIsFeatureEnabled('watchlist'),
      screens: haveWatchlist,
    },
  ] as const
  // Filtering comes before mapping, so index 0 is the first visible switch. With favourites
  // disabled, the watchlist switch can take the focus.
  return lists
    .filter(({ isAllowed }) => isAllowed)
    .map(({ list, labelKey, screens }, index) => {
      // A profile without this list counts as switched off. The press passes the wanted new state,
      // not the current one.
      const isOn = screens?.includes(screen) ?? false
      return (
        <SavedListSwitch
          key={list}
          labelKey={labelKey}
          isOn={isOn}
          hasPreferredFocus={takesFocus && index === 0}
          onPress={() => toggleListCategory(screen, list, !isOn)}
        />
      )
    })
}
