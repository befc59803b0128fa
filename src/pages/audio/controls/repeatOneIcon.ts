import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faRepeat } from '@fortawesome/free-solid-svg-icons/faRepeat'

const [width, height, , , arrows] = faRepeat.icon
const DIGIT_ONE = 'M248 180H284V332H244V228L216 240V204Z'

/** The repeat icon with a 1 in it, which the free icon set lacks. */
export const repeatOneIcon: IconDefinition = { ...faRepeat, icon: [width, height, [], '', `${arrows}${DIGIT_ONE}`] }
