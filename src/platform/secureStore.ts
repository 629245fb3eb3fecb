import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';

// Push messages also reach the app behind a locked screen, and it needs the driver's token then.
const options = { keychainAccessible: AFTER_FIRST_UNLOCK };
/** Some phones refuse values above 2048 bytes; tokens are longer. */
const pieceLength = 1800;

interface Head {
  /** Changes with every write, so that a write that breaks off leaves the old text whole. */
  version: number;
  pieces: number;
}

let tail: Promise<unknown> = Promise.resolve();

function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = tail.then(work);
  tail = result.catch(() => undefined);
  return result;
}

export function getSecret(key: string): Promise<string | undefined> {
  return inTurn(async () => {
    const name = toName(key);
    const head = await readHead(name);
    if (!head) return undefined;
    const pieces: string[] = [];
    for (let index = 0; index < head.pieces; index++) {
      const piece = await getItemAsync(pieceName(name, head, index), options);
      if (piece === null) return undefined;
      pieces.push(piece);
    }
    return decodeURIComponent(pieces.join(''));
  });
}

export function setSecret(key: string, text: string): Promise<void> {
  return inTurn(async () => {
    const name = toName(key);
    const before = await readHead(name);
    const plain = encodeURIComponent(text);
    const head: Head = {
      version: (before?.version ?? 0) + 1,
      pieces: Math.ceil(plain.length / pieceLength),
    };
    for (let index = 0; index < head.pieces; index++) {
      const piece = plain.slice(index * pieceLength, (index + 1) * pieceLength);
      await setItemAsync(pieceName(name, head, index), piece, options);
    }
    await setItemAsync(name, JSON.stringify(head), options);
    if (before) await removePieces(name, before);
  });
}

export function removeSecret(key: string): Promise<void> {
  return inTurn(async () => {
    const name = toName(key);
    const head = await readHead(name);
    if (!head) return;
    await deleteItemAsync(name, options);
    await removePieces(name, head);
  });
}

async function readHead(name: string): Promise<Head | undefined> {
  const text = await getItemAsync(name, options);
  return text ? (JSON.parse(text) as Head) : undefined;
}

async function removePieces(name: string, head: Head): Promise<void> {
  for (let index = 0; index < head.pieces; index++) {
    await deleteItemAsync(pieceName(name, head, index), options);
  }
}

function pieceName(name: string, head: Head, index: number): string {
  return `${name}.${head.version}.${index}`;
}

/** The phone's store takes letters, digits, dots, dashes and underscores. */
function toName(key: string): string {
  return key.replace(/[^\w.-]/g, (character) => `-${character.charCodeAt(0)}-`);
}
