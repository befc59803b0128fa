import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { LayoutVersionProvider } from '../../../base/app/layout/windowDimensions'
import { mount } from '../../../base/app/mount.fixture'
import { setTranslations } from '../../../base/app/texts/texts'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { useDetailsButtons } from './useDetailsButtons'
import { useDetailsProgress } from './useDetailsProgress'

vi.mock('../../../services/content/connection/network', async original => ({
  ...(await original<object>()),
  useNetworkContext: () => ({ connected: true }),
}))

const course = { _id: 'co', _contentType: 'Courses', lessons: [{ _id: 'l1' }] } as unknown as DetailsItem
const handlers = { onPressPlayLesson: () => {} }

let subtitle: string | undefined
function Buttons() {
  const progress = useDetailsProgress(course, 'Course')
  subtitle = useDetailsButtons({ item: course, type: 'Course', progress, handlers }).primaryButtons[0]?.subtitle
  return null
}

const setLessonText = (lesson: string) => setTranslations([{ language: 'English', translations: { lesson } }])

test('the buttons of an open page change their texts when translations load late', () => {
  setLessonText('Lesson')
  mount(
    <LayoutVersionProvider>
      <Buttons />
    </LayoutVersionProvider>,
  )
  expect(subtitle).toBe('Lesson 1')
  act(() => setLessonText('Lektion'))
  expect(subtitle).toBe('Lektion 1')
})
