import { Directory, Paths } from 'expo-file-system';

/** The files of the key-value stores. They may be open, and are cleared by the stores themselves. */
const isOpen = (name: string) => /^(values|preferences)\b/.test(name);

/** Deletes all that the app has stored: databases, media, downloads and logs. */
export async function clearDocuments(): Promise<void> {
  for (const entry of Paths.document.list()) {
    const isDatabases = entry instanceof Directory && entry.name === 'SQLite';
    for (const found of isDatabases ? entry.list() : [entry]) {
      if (!isOpen(found.name)) found.delete();
    }
  }
}
