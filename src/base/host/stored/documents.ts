// Stores longer texts under file names.
import { del, get, keys, set } from 'idb-keyval'
import { platformDatabase } from './database'

const database = platformDatabase('documents')

export const documents = {
  exists: async (name: string): Promise<boolean> => (await documents.read(name)) !== undefined,
  /** Undefined when there is no such document; rejects when it could not be read. */
  read: async (name: string): Promise<string | undefined> => get<string>(name, database()),
  write: async (name: string, text: string): Promise<void> => set(name, text, database()),
  names: async (): Promise<string[]> => keys<string>(database()),
  remove: async (name: string): Promise<void> => del(name, database()),
}
