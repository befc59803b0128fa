/** A black screen with one thing in its middle. */
export const centeredScreen = { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000' }
