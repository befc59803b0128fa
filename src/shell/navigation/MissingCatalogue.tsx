import { useState } from 'react'
import { useAppStore } from '../../base/app/stores/appStore'
import { useContentStore } from '../../base/app/stores/contentStore'
import { Modal } from '../../kit/modals/Modal'
import { useGlobalStyles } from '../../kit/styles/globalStyles'
import { refreshAccountAndCatalogue } from '../../services/account/startRoute'
import { isCatalogueMissing } from '../../services/content/catalogue/loadResults'

/** Tells the viewer that the catalogue has no titles, and offers to load it again. */
export function MissingCatalogue() {
  const isMissing = useContentStore(isCatalogueMissing)
  const [isClosed, setClosed] = useState(false)
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)
  if (!isMissing || isClosed) return null
  return (
    <Modal
      type="catalogue_missing"
      styling={getModal(modalId)}
      submitChoice={refreshAccountAndCatalogue}
      setShowModal={() => setClosed(true)}
      testID="catalogue_missing"
    />
  )
}
