// Usage reports are taken and forgotten.
import type { Route } from './answers'

export const reportRoutes: Route[] = [
  {
    method: 'POST',
    path: /^\/api\/v1\/(appUsage|apps\/error|contentConsumption|contentSearched)$/,
    answer: () => ({ status: 204 }),
  },
]
