import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { setTranslations } from '../../base/app/texts/texts'
import { Renewal } from './Renewal'

test('the renewal page shows its title and instructions', () => {
  const translations = { renewals: 'Renewal', renew_info: 'Contact support' }
  setTranslations([{ language: 'English', translations }])
  const page = renderToStaticMarkup(<Renewal />)
  for (const text of Object.values(translations)) expect(page).toContain(text)
})
