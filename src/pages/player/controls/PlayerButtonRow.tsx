import { isPhone, isTablet } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import type { Step } from '../../../services/player/titles/neighbours'
import type { TopRightHandle } from './corner/TopRight'
import type { PlayerLayoutProps } from './layoutProps'
import { RowButton } from './RowButton'
import type { ControlButtonKey } from './rowButtons'
import { useRowButtons } from './useRowButtons'

type Props = PlayerLayoutProps & { corner: { readonly current: TopRightHandle | null } }

const STEPS: Partial<Record<ControlButtonKey, Step>> = { previous: -1, next: 1 }

export function PlayerButtonRow({ corner, ...layout }: Props) {
  const isHandheld = isPhone() || isTablet()
  const isPortrait = useOrientation() === 'portrait'
  const { controls, trailing, first } = useRowButtons(layout)
  const row = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: s(8) } as const
  // In portrait a phone has no room for the two groups side by side, so all buttons wrap as one group.
  const isCrowded = isPhone() && isPortrait
  const group = isCrowded ? ({ display: 'contents' } as const) : row
  return (
    <FocusGroup
      testID="player_button_row"
      focusKey="player-button-row"
      nextFocusUp={['scrubber', 'program_selector', 'skip-ad']}
      trapFocusLeft
      trapFocusRight
      style={[row, { justifyContent: isCrowded ? 'center' : 'space-between', marginBottom: isHandheld ? s(16) : 0 }]}
    >
      <View style={[group, { flexShrink: 1 }]}>
        {controls.map(name => {
          const step = STEPS[name]
          return (
            <RowButton
              key={name}
              name={name}
              variant="round"
              layout={layout}
              isFirst={name === first}
              onFocus={step && (() => corner.current?.show(step))}
              onBlur={step && (() => corner.current?.hide(step))}
            />
          )
        })}
      </View>
      <View style={[group, { gap: s(isHandheld ? 8 : 3) }]}>
        {trailing.map(name => (
          <RowButton
            key={name}
            name={name}
            variant={isHandheld ? 'round' : 'wide'}
            layout={layout}
            isFirst={name === first}
          />
        ))}
      </View>
    </FocusGroup>
  )
}
