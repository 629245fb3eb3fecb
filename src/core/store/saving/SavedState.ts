import { isPlainRecord, type PlainRecord } from 'component-kit/utils/isPlainRecord';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { TextStore } from '@/platform/storage/TextStore';
import { LargeFields } from './LargeFields';
import { loadSliceTransforms } from './loadSliceTransforms';
import { type StoredState, stateVersion } from './migrations';
import { type SavedSlice, savedSlices } from './savedSlices';
import { putSecretsBack, type SliceSecrets, secretNames, takeSecrets } from './sliceSecrets';

const pauses = [100, 400, 1000];

export interface SecretStore {
  getSecret(key: string): Promise<string | undefined>;
  setSecret(key: string, text: string): Promise<void>;
  removeSecret(key: string): Promise<void>;
}

/** Each text has two places that take turns, so that a new text never touches the one that counts. */
type Place = 'a' | 'b';
const places: readonly Place[] = ['a', 'b'];
const otherPlace = (place: Place | undefined): Place => (place === 'a' ? 'b' : 'a');

/** Names the texts that make up the saved state. A save counts as soon as this record is written. */
interface Index {
  version?: number;
  rows: { [Slice in SavedSlice]?: Place };
  /** By the name of the secret. */
  secrets: Record<string, Place | undefined>;
}

interface ReadState {
  version?: number;
  slices: StoredState;
}

const indexKey = 'root';
const rowKey = (slice: SavedSlice, place: Place | 'unreadable') => `root/${slice}/${place}`;
const secretKey = (name: string, place: Place) => `root.${name}.${place}`;

/**
 * The saved state: a row for each slice in the key-value store, with further rows for its large fields, and each secret
 * in the secure store. A process that is killed while saving leaves the state as it was before or as it is after, never
 * a mixture.
 */
export class SavedState {
  private index: Index = { rows: {}, secrets: {} };
  /** The secrets as the secure store holds them. The store is slow, so only changed secrets are written. */
  private readonly secretTexts = new Map<string, string | undefined>();
  private readonly largeFields = new Map<SavedSlice, LargeFields>();
  private ahead: Promise<ReadState> | undefined;
  private isRead = false;
  private readonly texts: Omit<TextStore, 'clear'>;

  private prepared: Promise<void> | undefined;

  /** `prepare` runs once, before the first read. While it cannot be done, reads fail. */
  constructor(
    texts: Omit<TextStore, 'clear'>,
    private readonly secretStore: SecretStore,
    private readonly prepare: () => Promise<void> = async () => undefined,
  ) {
    // Reads are repeated, since a slice that cannot be read starts empty, without the driver's answers.
    this.texts = { ...texts, getItem: (key) => readPatiently(() => texts.getItem(key)) };
  }

  /** The fields in the slice's own row, which can be read long before the whole state is restored. */
  async peek(slice: SavedSlice): Promise<PlainRecord | undefined> {
    const place = (await this.readIndex()).rows[slice];
    const text = place && (await this.texts.getItem(rowKey(slice, place)));
    return text ? JSON.parse(text) : undefined;
  }

  /** Begins to read before the store is created. The next `read` gives the result. */
  readAhead(): void {
    if (this.isRead) return;
    this.isRead = true;
    this.ahead = this.readSlices();
    this.ahead.catch(() => undefined);
  }

  /** Every slice that can be read; the log says what is wrong with the others. */
  read(): Promise<ReadState> {
    const { ahead } = this;
    this.ahead = undefined;
    this.isRead = true;
    return ahead ?? this.readSlices();
  }

  private async readSlices(): Promise<ReadState> {
    this.index = await this.readIndex();
    const slices: Record<string, PlainRecord> = {};
    // All slices are read at once, since each access takes its time, most of all to the secure store.
    const readSlice = async (slice: SavedSlice) => {
      const secrets = this.readSecrets(slice);
      const place = this.index.rows[slice];
      if (!place) return;
      try {
        const fields: unknown = JSON.parse((await this.texts.getItem(rowKey(slice, place))) ?? '');
        if (!isPlainRecord(fields)) throw new Error('it holds no fields');
        const whole = (await (await this.largeFieldsOf(slice))?.putBack(fields)) ?? fields;
        slices[slice] = putSecretsBack(slice, whole, await secrets);
      } catch (error) {
        await this.setAside(slice, error);
      }
    };
    await Promise.all(savedSlices.map(readSlice));
    return { version: this.index.version, slices };
  }

  /** For a store that is being emptied: the next save counts on nothing that was written before. */
  forget(): void {
    this.index = { rows: {}, secrets: {} };
    this.secretTexts.clear();
    this.largeFields.clear();
  }

  /** Keeps the saved text of a slice that cannot be restored, for an inspection. */
  async setAside(slice: SavedSlice, error: unknown): Promise<void> {
    const kept = rowKey(slice, 'unreadable');
    const message = `SavedState | ${slice} cannot be restored and starts anew; its text is kept as ${kept}: `;
    logger.error(LogFeatures.GENERAL, message, String(error));
    const place = this.index.rows[slice];
    this.giveUpUnreadSecrets([slice]);
    try {
      const text = place && (await this.texts.getItem(rowKey(slice, place)));
      if (text) await this.texts.setItem(kept, text);
      await (await this.largeFieldsOf(slice))?.copyTo(`${kept}/`);
    } catch (failure) {
      logger.warn(LogFeatures.GENERAL, `SavedState | ${slice} is not kept: `, String(failure));
    }
  }

  /**
   * Saves the named slices in one step. A slice that cannot be written keeps its last saved form and is handed
   * back with its error. Rejects when nothing was saved.
   */
  async write(
    slices: readonly SavedSlice[],
    fieldsOf: (slice: SavedSlice) => object,
  ): Promise<Map<SavedSlice, unknown>> {
    const last = this.index;
    const next: Index = { version: stateVersion, rows: { ...last.rows }, secrets: { ...last.secrets } };
    const secretTexts = new Map<string, string | undefined>();
    const failed = new Map<SavedSlice, unknown>();
    for (const slice of slices) {
      try {
        const { plain, secrets } = takeSecrets(slice, fieldsOf(slice) as PlainRecord);
        const fields = (await (await this.largeFieldsOf(slice))?.takeOut(plain)) ?? plain;
        const place = otherPlace(last.rows[slice]);
        await this.texts.setItem(rowKey(slice, place), JSON.stringify(fields));
        const changed = await this.writeSecrets(slice, secrets);
        for (const { name, text, place: secretPlace } of changed) {
          secretTexts.set(name, text);
          next.secrets[name] = secretPlace;
        }
        next.rows[slice] = place;
      } catch (error) {
        // The slice's last saved form is that of an older version, and cannot stand beside the other slices.
        if (last.rows[slice] && last.version !== stateVersion) throw error;
        failed.set(slice, error);
      }
    }
    await this.texts.setItem(indexKey, JSON.stringify(next));

    this.index = next;
    for (const [name, text] of secretTexts) this.secretTexts.set(name, text);
    for (const slice of slices) if (!failed.has(slice)) await this.removeReplaced(slice, last);
    return failed;
  }

  /**
   * Secrets that the secure store could not give stay there until others replace them. After this call the next save
   * removes them.
   */
  giveUpUnreadSecrets(slices: readonly SavedSlice[] = savedSlices): void {
    for (const name of slices.flatMap(secretNames)) {
      if (!this.secretTexts.has(name)) this.secretTexts.set(name, 'unread');
    }
  }

  /** Removes what no saved state names any more, such as the rows and secrets of a save that broke off. */
  async removeForgotten(): Promise<void> {
    for (const slice of savedSlices) await (await this.largeFieldsOf(slice))?.removeForgotten();
    for (const name of savedSlices.flatMap(secretNames)) {
      for (const place of places) {
        if (place !== this.index.secrets[name]) await this.secretStore.removeSecret(secretKey(name, place));
      }
    }
  }

  private async largeFieldsOf(slice: SavedSlice): Promise<LargeFields | undefined> {
    const membersPerRow = (await loadSliceTransforms())[slice]?.largeFields;
    if (!membersPerRow) return undefined;
    const known = this.largeFields.get(slice);
    if (known) return known;
    const made = new LargeFields(this.texts, `${indexKey}/${slice}/`, membersPerRow);
    this.largeFields.set(slice, made);
    return made;
  }

  /** Writes the secrets that are not as the secure store has them. */
  private async writeSecrets(
    slice: SavedSlice,
    secrets: SliceSecrets,
  ): Promise<{ name: string; text?: string; place?: Place }[]> {
    const changed = [];
    for (const name of secretNames(slice)) {
      const text = secrets.has(name) ? JSON.stringify(secrets.get(name)) : undefined;
      if (text === this.secretTexts.get(name)) continue;
      const place = text === undefined ? undefined : otherPlace(this.index.secrets[name]);
      if (text !== undefined && place) await this.secretStore.setSecret(secretKey(name, place), text);
      changed.push({ name, text, place });
    }
    return changed;
  }

  private async removeReplaced(slice: SavedSlice, last: Index): Promise<void> {
    const row = last.rows[slice];
    try {
      if (row && row !== this.index.rows[slice]) await this.texts.removeItem(rowKey(slice, row));
      await (await this.largeFieldsOf(slice))?.removeReplaced();
      for (const name of secretNames(slice)) {
        const place = last.secrets[name];
        if (place && place !== this.index.secrets[name]) {
          await this.secretStore.removeSecret(secretKey(name, place));
        }
      }
    } catch (error) {
      const message = `SavedState | the last form of ${slice} is still there: `;
      logger.warn(LogFeatures.GENERAL, message, String(error));
    }
  }

  private async readSecrets(slice: SavedSlice): Promise<SliceSecrets> {
    const secrets = new Map<string, unknown>();
    const readSecret = async (name: string) => {
      const place = this.index.secrets[name];
      if (!place) return;
      try {
        const text = await this.secretStore.getSecret(secretKey(name, place));
        this.secretTexts.set(name, text);
        if (text) secrets.set(name, JSON.parse(text));
      } catch (error) {
        logger.error(LogFeatures.GENERAL, `SavedState | the secret ${name} cannot be read: `, String(error));
      }
    };
    await Promise.all(secretNames(slice).map(readSecret));
    return secrets;
  }

  private async readIndex(): Promise<Index> {
    this.prepared ??= this.prepare();
    await this.prepared.catch((error: unknown) => {
      this.prepared = undefined;
      throw error;
    });
    const text = await this.texts.getItem(indexKey);
    if (text === undefined) return { rows: {}, secrets: {} };
    try {
      const index: unknown = JSON.parse(text);
      if (!isPlainRecord(index) || !isPlainRecord(index.rows) || !isPlainRecord(index.secrets)) {
        throw new Error('it names no slices');
      }
      return index as unknown as Index;
    } catch (error) {
      const message = 'SavedState | the list of saved slices cannot be read, taking what is there: ';
      logger.error(LogFeatures.GENERAL, message, String(error));
      return this.findTexts();
    }
  }

  private async findTexts(): Promise<Index> {
    const index: Index = { version: stateVersion, rows: {}, secrets: {} };
    for (const slice of savedSlices) {
      for (const place of places) {
        if (await this.texts.getItem(rowKey(slice, place))) index.rows[slice] = place;
        for (const name of secretNames(slice)) {
          if (await this.secretStore.getSecret(secretKey(name, place))) index.secrets[name] = place;
        }
      }
    }
    return index;
  }
}

/** A store can be busy for a moment. What it does not give after a second and a half counts as unreadable. */
async function readPatiently<Result>(read: () => Promise<Result>): Promise<Result> {
  for (const pause of pauses) {
    try {
      return await read();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
  return read();
}
