/** A store for short texts with plain names. */
interface ShortTextStore {
  getItem(name: string): Promise<string | null>;
  setItem(name: string, text: string): Promise<void>;
  deleteItem(name: string): Promise<void>;
}

/** Some phones refuse values above 2048 bytes, and tokens are longer. */
const pieceLength = 1800;
const namesEntry = 'all.names';

interface Head {
  /** Increases with every write. The pieces of the old text stay until the new ones are complete. */
  version: number;
  pieces: number;
}

/** Stores texts of any length in a `ShortTextStore`, in pieces. */
export function longTexts(store: ShortTextStore) {
  let tail: Promise<unknown> = Promise.resolve();
  let names: Set<string> | undefined;

  function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    const result = tail.then(work);
    tail = result.catch(() => undefined);
    return result;
  }

  function getSecret(key: string): Promise<string | undefined> {
    return inTurn(async () => {
      const name = toName(key);
      const head = await readHead(name);
      if (!head) return undefined;
      const pieces: string[] = [];
      for (let index = 0; index < head.pieces; index++) {
        const piece = await store.getItem(pieceName(name, head, index));
        if (piece === null) return undefined;
        pieces.push(piece);
      }
      return decodeURIComponent(pieces.join(''));
    });
  }

  function setSecret(key: string, text: string): Promise<void> {
    return inTurn(async () => {
      const name = toName(key);
      await noteName(name);
      const before = await readHead(name);
      const plain = encodeURIComponent(text);
      const head: Head = {
        version: (before?.version ?? 0) + 1,
        pieces: Math.ceil(plain.length / pieceLength),
      };
      for (let index = 0; index < head.pieces; index++) {
        const piece = plain.slice(index * pieceLength, (index + 1) * pieceLength);
        await store.setItem(pieceName(name, head, index), piece);
      }
      await store.setItem(name, JSON.stringify(head));
      if (before) await removePieces(name, before);
    });
  }

  function removeSecret(key: string): Promise<void> {
    return inTurn(async () => {
      const name = toName(key);
      const head = await readHead(name);
      if (!head) return;
      await store.deleteItem(name);
      await removePieces(name, head);
    });
  }

  /** The names of all texts that were ever stored, because a `ShortTextStore` cannot list them. */
  async function readNames(): Promise<Set<string>> {
    names ??= new Set(JSON.parse((await store.getItem(namesEntry)) ?? '[]') as string[]);
    return names;
  }

  async function noteName(name: string): Promise<void> {
    const known = await readNames();
    if (known.has(name)) return;
    await store.setItem(namesEntry, JSON.stringify([...known, name]));
    known.add(name);
  }

  async function clearSecrets(): Promise<void> {
    for (const name of await readNames()) await removeSecret(name);
  }

  async function readHead(name: string): Promise<Head | undefined> {
    const text = await store.getItem(name);
    return text ? (JSON.parse(text) as Head) : undefined;
  }

  async function removePieces(name: string, head: Head): Promise<void> {
    for (let index = 0; index < head.pieces; index++) {
      await store.deleteItem(pieceName(name, head, index));
    }
  }

  return { getSecret, setSecret, removeSecret, clearSecrets };
}

function pieceName(name: string, head: Head, index: number): string {
  return `${name}.${head.version}.${index}`;
}

/** The phone's store accepts only letters, digits, dots, dashes and underscores. */
function toName(key: string): string {
  return key.replace(/[^\w.-]/g, (character) => `-${character.charCodeAt(0)}-`);
}
