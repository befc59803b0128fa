// The buttons at the end of a row: one opens the unit's options, the other adds the unit to a playlist.
import { faCirclePlus } from '@fortawesome/free-solid-svg-icons/faCirclePlus'
import { faEllipsisVertical } from '@fortawesome/free-solid-svg-icons/faEllipsisVertical'
import { isTV } from '../../../../base/app/device/platform'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { a11yProps } from '../../../../base/app/testId'
import { ButtonFrame } from '../../../../kit/components/buttons/ButtonFrame'
import { Icon } from '../../../../kit/components/icons/Icon'
import { type Style, View } from '../../../../kit/focus/primitives'
import { focusedTextColor, getFocusStylesWithOverride } from '../../../../kit/styles/focusStyles'
import type { MediaEntryRowProps } from './MediaEntryRow'
import { rowColors } from './RowTexts'
import { rowFocusOptions } from './rowFocusOptions'
import { rowGeometry } from './rowGeometry'
import './TrailingButtons.css'

/**
 * Takes the whole props of the row, so that `MediaEntryRow` can spread its own and add just the
 * radius.
 */
type Props = MediaEntryRowProps & {
  /** The corner radius of the row. */
  radius: number
}

/**
 * On televisions the buttons are returned without a container and take their place in the row
 * after the body. Elsewhere they are laid over the row's right end, where `MediaEntryRow` has kept
 * room for them.
 */
export function TrailingButtons(props: Props) {
  const { onOptions, onAddToPlaylist, styling, compactOptions, idParts, index, radius } = props
  const { trailingButton, inlineButton } = rowGeometry()
  const { secondary } = rowColors(styling)
  const size = getFontSize('text-lg')
  // For the last button alone, as it touches the row's right edge: the playlist button if there is
  // one, otherwise the options button.
  const rounded = { borderTopRightRadius: radius, borderBottomRightRadius: radius }
  // Fills the height of the row. Except on televisions, the width has to equal the
  // `trailingButton` with which `MediaEntryRow` calculates its right padding; both read it from
  // `rowGeometry`.
  const tall: Style = { width: isTV() ? inlineButton : trailingButton, alignSelf: 'stretch' }
  // Sized by its content instead of the row; used for the options button on televisions when
  // `compactOptions` is set.
  const small: Style = { paddingVertical: s(10), paddingHorizontal: s(14) }
  // The name in the id and the key of the label are separate because they can differ, as with
  // `addplaylist` and `add_to_playlist`.
  const labelProps = (name: string, labelKey: string) => a11yProps([idParts[0], 'row', name, idParts[1]], labelKey)
  const buttons = (
    <>
      {onOptions && (
        <ButtonFrame
          {...labelProps('options', 'options')}
          focusOptions={rowFocusOptions('options', index)}
          forbidScaleAnimation
          onPress={onOptions}
          style={[isTV() && compactOptions ? small : tall, !onAddToPlaylist && rounded]}
        >
          <Icon icon={faEllipsisVertical} color={secondary} size={size} />
        </ButtonFrame>
      )}
      {onAddToPlaylist && (
        <ButtonFrame
          {...labelProps('addplaylist', 'add_to_playlist')}
          focusOptions={rowFocusOptions('add', index)}
          forbidScaleAnimation
          onPress={onAddToPlaylist}
          style={[tall, rounded]}
        >
          <Icon icon={faCirclePlus} color={secondary} size={size} />
        </ButtonFrame>
      )}
    </>
  )
  // The container below is pinned to the top, right and bottom, so the `stretch` of the buttons
  // gives them the row's full height. It also passes the text colour for focus to the stylesheet
  // as a custom property, since that colour is known just at run time.
  if (isTV()) return buttons
  return (
    <View
      className="media-row-buttons"
      style={{
        ...{ '--on-focus': focusedTextColor(getFocusStylesWithOverride('Buttons')) },
        position: 'absolute',
        top: 0,
        right: 0,
        bottom: 0,
        flexDirection: 'row',
      }}
    >
      {buttons}
    </View>
  )
}
