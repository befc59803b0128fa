/** Reads which profile has downloaded what. Downloads aren't built yet, so there is nothing to read. */
export const initializeRegistryCache = async (): Promise<void> => {}
