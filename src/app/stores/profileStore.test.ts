import { beforeEach, expect, test } from 'vitest'
import { contentStore } from './contentStore'
import { ensureSingleKids, profileStore } from './profileStore'

const anna = { id: 'a', name: 'Anna', language: 'English', isKidProfile: false }
const ben = { id: 'b', name: 'Ben' }
const action = { genres: [], count: 3 }

const state = () => profileStore.getState()
const counts = () => contentStore.getState().recommendations

beforeEach(() => {
  state().reset()
  contentStore.getState().reset()
})

test('the current profile is its settings with its data laid over them', () => {
  state().setAllProfiles({ profiles: [anna, ben], devices: [] })
  state().setProfileStripped({ id: 'a', searches: ['x'], recommendations: [action] })
  expect(state().currentProfile).toEqual({ ...anna, searches: ['x'] })
  // The counts live in the content store while the profile is selected.
  expect(state().profileStripped).toEqual({ id: 'a', searches: ['x'] })
  expect(counts()).toEqual([action])

  state().setAllProfiles({ profiles: [{ ...anna, name: 'Ann' }], devices: [] })
  expect(state().currentProfile.name).toBe('Ann')
  state().setProfileStripped({ id: 'unknown' })
  expect(state().currentProfile).toEqual({ id: 'unknown' })
  state().setProfileStripped()
  expect([state().currentProfile, state().profileStripped, counts()]).toEqual([{}, null, []])
})

test('a profile that another device deletes while it is in use keeps its age level', () => {
  const child = { ...ben, parental: { index: 1 } }
  state().setAllProfiles({ profiles: [anna, child] })
  state().setProfile({ id: 'b' })
  state().setAllProfiles({ profiles: [anna] })
  state().setProfileStripped({ id: 'b', searches: ['x'] })
  expect(state().currentProfile).toEqual({ ...child, searches: ['x'] })
  state().setProfile({ id: 'a' })
  expect(state().currentProfile).toEqual(anna)
})

test('a document without an id belongs to the selected profile', () => {
  state().setAllProfiles({ profiles: [anna], devices: [] })
  profileStore.setState({ selectedProfileId: 'a' })
  state().setProfileStripped({ searches: [] })
  expect(state().currentProfile).toMatchObject({ id: 'a', name: 'Anna' })
})

test('a full profile writes its settings into the list of profiles, and only those', () => {
  state().setAllProfiles({ profiles: [anna, ben], devices: [], payperview: {} })
  state().setProfile({ id: 'a', index: 0, recommendations: [action] })
  expect(state().allProfiles?.profiles).toEqual([anna, ben])
  expect(counts()).toEqual([action])

  const epgFilter = { category: ['News'] }
  state().setProfile({ ...state().currentProfile, name: 'Ann', epgFilter })
  expect(state().allProfiles).toMatchObject({ profiles: [{ ...anna, name: 'Ann' }, ben], payperview: {} })
  expect(state().profileStripped).toMatchObject({ id: 'a', index: 0, epgFilter })
  expect(state().profileStripped).not.toHaveProperty('name')
  // Written back without its counts, the profile keeps them; another profile doesn't get them.
  expect(counts()).toEqual([action])
  state().setProfile({ id: 'b' })
  expect(counts()).toEqual([])
})

test('an update of profiles and devices never drops what the account bought', () => {
  const bought = { movies: [] }
  state().setAllProfiles({ profiles: [], devices: [], payperview: bought })
  state().setAllProfiles({ profiles: [anna], devices: [] })
  state().updateAllProfiles(current => ({ ...current, profiles: [anna, ben] }))
  state().setAllProfiles()
  expect(state().allProfiles).toEqual({ profiles: [anna, ben], devices: [], payperview: bought })
  state().setAllProfiles({ profiles: [], devices: [], payperview: {} })
  expect(state().allProfiles?.payperview).toEqual({})

  // The next account starts with nothing.
  state().reset()
  state().setAllProfiles({ profiles: [], devices: [] })
  expect(state().allProfiles).toEqual({ profiles: [], devices: [] })
})

test('only the first kids profile counts', () => {
  const kids = (id: string) => ({ id, isKidProfile: true })
  expect(ensureSingleKids([kids('1'), ben, kids('2')])).toEqual([kids('1'), ben])
})
