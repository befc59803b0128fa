// The page of a person: photo, name and role above the rails of their works.
import { isTV } from '../../../base/app/device/platform'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { DeferWhileDialogOpen } from '../../../base/app/routes/DeferWhileDialogOpen'
import { ElementList } from '../../../elements/screen/ElementList'
import { ScrollingPage } from '../../../elements/screen/layouts/ScrollingPage'
import { FocusableLoader } from '../../../kit/components/FocusableLoader'
import { useContributorContent } from '../../../services/details/useContributorContent'
import { DetailsFailure } from '../core/DetailsFailure'
import type { DetailsPresentationProps } from '../core/presentation'
import { NO_STYLING } from '../rows/rowProps'
import { ContributorContentProvider } from './ContributorContentProvider'
import { ContributorLandscape } from './ContributorLandscape'
import { ContributorPortrait } from './ContributorPortrait'
import { type ContributorHero, useContributorHero, useContributorHeroView } from './contributorHero'

export function DetailsContributorStandard(props: DetailsPresentationProps) {
  const hero = useContributorHero()
  if (!hero.person?.name) return <DetailsFailure text="no_content" />
  return (
    <ContributorContentProvider name={hero.person.name}>
      <ContributorBody {...props} hero={hero} />
    </ContributorContentProvider>
  )
}

function ContributorBody(props: DetailsPresentationProps & { hero: ContributorHero }) {
  const styling = props.styling ?? NO_STYLING
  const { status } = useContributorContent()
  const view = useContributorHeroView(props.hero, styling)
  const screenName = useCurrentScreenName()
  const orientation = useOrientation()
  // On televisions the page is already inside a loader.
  if (status === 'loading') return isTV() ? null : <FocusableLoader />
  return (
    <ScrollingPage type={screenName} testID={`${view.idPrefix}_view_container`}>
      <DeferWhileDialogOpen value={orientation}>
        {orientation => {
          const Layout = orientation === 'portrait' ? ContributorPortrait : ContributorLandscape
          const rails = <ElementList elements={props.contentDescriptor ?? []} hasPreferredFocus={false} />
          return <Layout view={view} styling={styling} rails={rails} />
        }}
      </DeferWhileDialogOpen>
    </ScrollingPage>
  )
}
