/** Replaces the device's documents in tests that run outside a browser. */
export const inMemoryDocuments = (files = new Map<string, string>()) => ({
  read: async (file: string) => files.get(file),
  write: async (file: string, text: string) => void files.set(file, text),
  remove: async (file: string) => void files.delete(file),
  names: async () => [...files.keys()],
})
