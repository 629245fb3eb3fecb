import { isPlainRecord, type PlainRecord } from 'component-kit/utils/isPlainRecord';
import type { TextStore } from '@/platform/storage/TextStore';
import { getField, setField } from './fieldPath';

/** Takes the place of a large field in the slice's own row. */
interface Reference {
  rows: number[];
  isList: boolean;
}

interface Row {
  number: number;
  members: readonly unknown[];
}

/**
 * The large fields of one slice, cut into numbered rows of their own. Rows never change: new members get a new row, and
 * a row is deleted only when the saved state no longer names it.
 */
export class LargeFields {
  /** The rows that the key-value store holds. */
  private rows: Row[] = [];
  private named = new Set<number>();
  private lastNumber = 0;

  constructor(
    private readonly texts: Omit<TextStore, 'clear'>,
    private readonly prefix: string,
    private readonly membersPerRow: Readonly<Record<string, number>>,
  ) {}

  /** Writes the new members, and gives the slice with references in the place of its large fields. */
  async takeOut(fields: PlainRecord): Promise<PlainRecord> {
    this.named = new Set();
    let rest = fields;
    for (const [name, count] of Object.entries(this.membersPerRow)) {
      const path = name.split('.');
      const value = getField(fields, path);
      if (value === undefined) continue;
      const isList = Array.isArray(value);
      const members: unknown[] = isList ? value : [value];
      const rows: number[] = [];
      for (let start = 0; start < members.length; start += count) {
        const part = members.slice(start, start + count);
        const { number } =
          this.rows.find(({ members: known }) => isSame(known, part)) ?? (await this.write(part));
        this.named.add(number);
        rows.push(number);
      }
      rest = setField(rest, path, { rows, isList } satisfies Reference);
    }
    return rest;
  }

  async putBack(fields: PlainRecord): Promise<PlainRecord> {
    // Two fields can name the same row, and then share its members.
    const parts = new Map<number, Promise<readonly unknown[]>>();
    const read = (row: number) => {
      const part = parts.get(row) ?? this.read(row);
      parts.set(row, part);
      return part;
    };
    let whole = fields;
    const putFieldBack = async (name: string) => {
      const path = name.split('.');
      const reference = getField(fields, path);
      if (!isPlainRecord(reference) || !Array.isArray(reference.rows)) return;
      const { rows, isList } = reference as unknown as Reference;
      const members = (await Promise.all(rows.map(read))).flat();
      whole = setField(whole, path, isList ? members : members[0]);
    };
    await Promise.all(Object.keys(this.membersPerRow).map(putFieldBack));
    return whole;
  }

  /** To be called once the saved state names the rows of the last `takeOut` and no others. */
  async removeReplaced(): Promise<void> {
    for (const row of this.rows.filter(({ number }) => !this.named.has(number))) {
      await this.texts.removeItem(this.prefix + row.number);
      this.rows = this.rows.filter((other) => other !== row);
    }
  }

  /** Removes the rows of a save that broke off. */
  async removeForgotten(): Promise<void> {
    const known = new Set(this.rows.map(({ number }) => number));
    for (const [key, number] of await this.storedRows()) {
      if (!known.has(number)) await this.texts.removeItem(key);
    }
  }

  /** Copies all rows to keys with `prefix`, and replaces an earlier copy there. */
  async copyTo(prefix: string): Promise<void> {
    for (const key of await this.texts.getAllKeys()) {
      if (key.startsWith(prefix)) await this.texts.removeItem(key);
    }
    for (const [key, row] of await this.storedRows()) {
      const text = await this.texts.getItem(key);
      if (text) await this.texts.setItem(prefix + row, text);
    }
  }

  private async storedRows(): Promise<[string, number][]> {
    const keys = await this.texts.getAllKeys();
    return keys
      .filter((key) => key.startsWith(this.prefix))
      .map((key): [string, number] => [key, Number(key.slice(this.prefix.length))])
      .filter(([, row]) => Number.isInteger(row));
  }

  private async write(members: readonly unknown[]): Promise<Row> {
    const row = { number: this.lastNumber + 1, members };
    await this.texts.setItem(this.prefix + row.number, JSON.stringify(members));
    this.lastNumber = row.number;
    this.rows.push(row);
    return row;
  }

  private async read(number: number): Promise<readonly unknown[]> {
    this.lastNumber = Math.max(this.lastNumber, number);
    const members: unknown = JSON.parse((await this.texts.getItem(this.prefix + number)) ?? '');
    if (!Array.isArray(members)) throw new Error(`its row ${number} holds no list`);
    this.rows.push({ number, members });
    return members;
  }
}

function isSame(known: readonly unknown[], members: readonly unknown[]): boolean {
  return known.length === members.length && known.every((member, index) => member === members[index]);
}
