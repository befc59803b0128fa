/*
 * Checks how the selected profile is merged from the account's list and its data document, and how
 * a full profile is split again. The store tests feed the setters and read the merged result, with
 * recommendations read from the content store. They share both stores, so each relies on the reset
 * before it.
 */
import { beforeEach, expect, test } from 'vitest'
import { contentStore } from './contentStore'
import { ensureSingleKids, profileStore } from './profileStore'

const anna = { id: 'a', name: 'Anna', language: 'English', isKidProfile: false }
const ben = { id: 'b', name: 'Ben' }
const action = { genres: [], count: 3 }

const state = () => profileStore.getState()
const counts = () => contentStore.getState().recommendations

// The profile store's reset leaves the content store alone, so the recommendations need their own.
beforeEach(() => {
  state().reset()
  contentStore.getState().reset()
})

test('the current profile consists of its settings and its data', () => {
  state().setAllProfiles({ profiles: [anna, ben], devices: [] })
  state().setProfileStripped({ id: 'a', searches: ['x'], recommendations: [action] })
  expect(state().currentProfile).toEqual({ ...anna, searches: ['x'] })
  // The recommendations of the selected profile are in the content store.
  expect(state().profileStripped).toEqual({ id: 'a', searches: ['x'] })
  expect(counts()).toEqual([action])

  // A changed list alone refreshes the merged profile, because each commit merges again.
  state().setAllProfiles({ profiles: [{ ...anna, name: 'Ann' }], devices: [] })
  expect(state().currentProfile.name).toBe('Ann')
  state().setProfileStripped({ id: 'unknown' })
  expect(state().currentProfile).toEqual({ id: 'unknown' })
  state().setProfileStripped()
  expect([state().currentProfile, state().profileStripped, counts()]).toEqual([{}, null, []])
})

test('a profile keeps its age level if another device deletes it while it is in use', () => {
  const child = { ...ben, parental: { index: 1 } }
  state().setAllProfiles({ profiles: [anna, child] })
  state().setProfile({ id: 'b' })
  // From here on the list lacks "b", so its settings come from the previous merged profile with
  // the same id, and index 1 survives both this update and the next document.
  state().setAllProfiles({ profiles: [anna] })
  state().setProfileStripped({ id: 'b', searches: ['x'] })
  expect(state().currentProfile).toEqual({ ...child, searches: ['x'] })
  state().setProfile({ id: 'a' })
  expect(state().currentProfile).toEqual(anna)
})

test('a document without an id belongs to the selected profile', () => {
  state().setAllProfiles({ profiles: [anna], devices: [] })
  // The fallback for the missing id; a document's own id would win.
  profileStore.setState({ selectedProfileId: 'a' })
  state().setProfileStripped({ searches: [] })
  expect(state().currentProfile).toMatchObject({ id: 'a', name: 'Anna' })
})

test('a full profile updates only its settings in the list of profiles', () => {
  state().setAllProfiles({ profiles: [anna, ben], devices: [], payperview: {} })
  // No settings are given here, so the list stays as it is; otherwise Anna's name and language
  // would be overwritten with undefined.
  state().setProfile({ id: 'a', index: 0, recommendations: [action] })
  expect(state().allProfiles?.profiles).toEqual([anna, ben])
  expect(counts()).toEqual([action])

  const epgFilter = { category: ['News'] }
  // Spreading the merged profile supplies all settings, as a partial set would erase the missing
  // ones.
  state().setProfile({ ...state().currentProfile, name: 'Ann', epgFilter })
  expect(state().allProfiles).toMatchObject({ profiles: [{ ...anna, name: 'Ann' }, ben], payperview: {} })
  expect(state().profileStripped).toMatchObject({ id: 'a', index: 0, epgFilter })
  expect(state().profileStripped).not.toHaveProperty('name')
  // A profile that is written back without recommendations keeps them, but another profile doesn't inherit them.
  expect(counts()).toEqual([action])
  state().setProfile({ id: 'b' })
  expect(counts()).toEqual([])
})

test("an update of profiles and devices keeps the account's purchases", () => {
  const bought = { movies: [] }
  state().setAllProfiles({ profiles: [], devices: [], payperview: bought })
  state().setAllProfiles({ profiles: [anna], devices: [] })
  // The purchases now come from the previous update, which had carried them over itself, and the
  // call without a document changes nothing.
  state().setAllProfiles({ profiles: [anna, ben], devices: [] })
  state().setAllProfiles()
  expect(state().allProfiles).toEqual({ profiles: [anna, ben], devices: [], payperview: bought })
  // An empty object isn't nullish, so it replaces the purchases.
  state().setAllProfiles({ profiles: [], devices: [], payperview: {} })
  expect(state().allProfiles?.payperview).toEqual({})

  // The next account starts without these purchases.
  state().reset()
  state().setAllProfiles({ profiles: [], devices: [] })
  expect(state().allProfiles).toEqual({ profiles: [], devices: [] })
})

test("only the first kids' profile is kept", () => {
  const kids = (id: string) => ({ id, isKidProfile: true })
  // Ben has no `isKidProfile` and stays, as only true marks a kids' profile.
  expect(ensureSingleKids([kids('1'), ben, kids('2')])).toEqual([kids('1'), ben])
})
