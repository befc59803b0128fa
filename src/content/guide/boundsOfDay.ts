/** The local day in which `time` lies, given in milliseconds: unix seconds. When the clocks change it is shorter or longer. */
export function boundsOfDay(time: number): { from: number; to: number } {
  const day = new Date(time)
  return { from: day.setHours(0, 0, 0, 0) / 1000, to: day.setHours(24, 0, 0, 0) / 1000 }
}
