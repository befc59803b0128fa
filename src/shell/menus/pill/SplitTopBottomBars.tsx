import type { NavigatorMenuProps } from '../../navigation/NavigatorExport'
import { TopMenu } from '../topMenu/TopMenu'
import { SplitBottomPill } from './SplitBottomPill'

/** The extra menus are along the top, the main entries in a pill near the bottom. */
export const SplitTopBottomBars = ({ route }: NavigatorMenuProps) => (
  <>
    <TopMenu route={route} splitBottomMode />
    <SplitBottomPill route={route} />
  </>
)
