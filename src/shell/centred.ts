/** A black screen with one thing in its middle. */
export const centred = { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000' }
