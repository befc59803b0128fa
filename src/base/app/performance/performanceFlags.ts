// Reads the flags of the current performance tier.
import { useState } from 'react'
import { performanceStore, usePerformanceStore } from '../stores/performanceStore'
import type { PerfFlags } from './performanceTiers'

const TIMED_SCROLL_MOTION_MS = 200
const HERO_COLLAPSE_MIN_MS = 150

export const getPerfFlags = () => performanceStore.getState().flags

export function usePerfFlag<Key extends keyof PerfFlags>(key: Key): PerfFlags[Key] {
  return usePerformanceStore(state => state.flags[key])
}

/** The flags at the component's first render. */
export function useStickyPerfFlags(): Readonly<PerfFlags> {
  usePerformanceStore(state => state.emergencyEpoch)
  return useState(getPerfFlags)[0]
}

export const perfDuration = (ms: number) => Math.round(ms * getPerfFlags().animationScale)

export function scrollMotionDuration(ms: number): number {
  const { scrollAnimation } = getPerfFlags()
  if (scrollAnimation === 'instant') return 0
  return perfDuration(scrollAnimation === 'timed' ? TIMED_SCROLL_MOTION_MS : ms)
}

export const heroCollapseDuration = (ms: number) => scrollMotionDuration(ms) || HERO_COLLAPSE_MIN_MS
