import { isPlainRecord, type PlainRecord } from 'component-kit/utils/isPlainRecord';
import type { TextStore } from '../../platform/TextStore';
import { getField, setField } from './fieldPath';

/** Stands in the slice's own row where a large field was taken out. */
interface Reference {
  rows: number[];
  isList: boolean;
}

/**
 * The large fields of one slice, cut into numbered rows of their own. A row never changes: what is new gets a new
 * row, and a row goes only when the saved state does not name it any more.
 */
export class LargeFields {
  /** What the store holds, by the row's number. */
  private readonly rows = new Map<number, readonly unknown[]>();
  private named = new Set<number>();
  private lastNumber = 0;

  constructor(
    private readonly texts: Omit<TextStore, 'clear'>,
    private readonly prefix: string,
    private readonly membersPerRow: Readonly<Record<string, number>>,
  ) {}

  /** Writes what is new and gives the slice with references in the place of its large fields. */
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
        rows.push(await this.write(members.slice(start, start + count)));
      }
      rest = setField(rest, path, { rows, isList } satisfies Reference);
    }
    return rest;
  }

  async putBack(fields: PlainRecord): Promise<PlainRecord> {
    let whole = fields;
    for (const name of Object.keys(this.membersPerRow)) {
      const path = name.split('.');
      const reference = getField(fields, path);
      if (!isPlainRecord(reference) || !Array.isArray(reference.rows)) continue;
      const { rows, isList } = reference as unknown as Reference;
      const members = (await Promise.all(rows.map((row) => this.read(row)))).flat();
      whole = setField(whole, path, isList ? members : members[0]);
    }
    return whole;
  }

  /** To be called once the saved state names the rows of the last `takeOut` and no others. */
  async removeReplaced(): Promise<void> {
    for (const row of [...this.rows.keys()].filter((number) => !this.named.has(number))) {
      await this.texts.removeItem(this.prefix + row);
      this.rows.delete(row);
    }
  }

  /** Removes the rows of a save that broke off. */
  async removeForgotten(): Promise<void> {
    for (const [key, row] of await this.storedRows()) {
      if (!this.rows.has(row)) await this.texts.removeItem(key);
    }
  }

  /** Copies all rows, in the place of those that were copied there before. */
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

  private async write(members: readonly unknown[]): Promise<number> {
    for (const [row, known] of this.rows) {
      if (known.length === members.length && known.every((member, index) => member === members[index])) {
        this.named.add(row);
        return row;
      }
    }
    const row = this.lastNumber + 1;
    await this.texts.setItem(this.prefix + row, JSON.stringify(members));
    this.lastNumber = row;
    this.rows.set(row, members);
    this.named.add(row);
    return row;
  }

  private async read(row: number): Promise<readonly unknown[]> {
    this.lastNumber = Math.max(this.lastNumber, row);
    const members: unknown = JSON.parse((await this.texts.getItem(this.prefix + row)) ?? '');
    if (!Array.isArray(members)) throw new Error(`its row ${row} holds no list`);
    this.rows.set(row, members);
    return members;
  }
}
