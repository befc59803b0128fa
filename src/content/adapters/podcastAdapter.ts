// Podcasts don't play yet. Gives whether the episode was started.
export const podcastAdapter = {
  playLatestFromCard: async (_podcastId: string, _episodeId: string): Promise<boolean> => false,
}
