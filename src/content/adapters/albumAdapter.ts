// Albums don't play yet. Gives whether the song was started.
export const albumAdapter = {
  playSongFromCard: async (_albumId: string, _songId: string): Promise<boolean> => false,
}
