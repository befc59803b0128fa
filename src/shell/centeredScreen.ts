/** Style of a black screen with centred content. */
export const centeredScreen = { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000' }
