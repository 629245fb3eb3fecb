import { isPlainRecord, type PlainRecord } from 'component-kit/utils/isPlainRecord';
import type { TextStore } from '../../platform/TextStore';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { type StoredState, stateVersion } from './migrations';
import { type SavedSlice, savedSlices } from './savedSlices';
import { hasSecrets, putSecretsBack, type SliceSecrets, takeSecrets } from './sliceSecrets';

export interface SecretStore {
  getSecret(key: string): Promise<string | undefined>;
  setSecret(key: string, text: string): Promise<void>;
  removeSecret(key: string): Promise<void>;
}

/** Each text has two places that take turns, so that a new text never touches the one that counts. */
type Place = 'a' | 'b';
const places: readonly Place[] = ['a', 'b'];
const otherPlace = (place: Place | undefined): Place => (place === 'a' ? 'b' : 'a');

/** Says which texts make up the saved state. Writing it is the one step that makes a save count. */
interface Index {
  version?: number;
  rows: { [Slice in SavedSlice]?: Place };
  secrets: { [Slice in SavedSlice]?: Place };
}

const indexKey = 'root';
const rowKey = (slice: SavedSlice, place: Place | 'unreadable') => `root/${slice}/${place}`;
const secretKey = (slice: SavedSlice, place: Place) => `root.${slice}.${place}`;

/**
 * The saved state: a row a slice in the key-value store, the secrets of a slice in the secure store. A process
 * that is killed while saving leaves the state as it was before or as it is after, never a mixture.
 */
export class SavedState {
  private index: Index = { rows: {}, secrets: {} };
  /** What the secure store holds. It is slow and secrets seldom change, so they are written only when they do. */
  private readonly secretTexts = new Map<SavedSlice, string | undefined>();

  constructor(
    private readonly texts: Pick<TextStore, 'getItem' | 'setItem' | 'removeItem'>,
    private readonly secretStore: SecretStore,
  ) {}

  /** Every slice that can be read; the log says what is wrong with the others. */
  async read(): Promise<{ version?: number; slices: StoredState }> {
    this.index = await this.readIndex();
    const slices: Record<string, PlainRecord> = {};
    for (const slice of savedSlices) {
      const place = this.index.rows[slice];
      if (!place) continue;
      try {
        const fields: unknown = JSON.parse((await this.texts.getItem(rowKey(slice, place))) ?? '');
        if (!isPlainRecord(fields)) throw new Error('it holds no fields');
        slices[slice] = putSecretsBack(slice, fields, await this.readSecrets(slice));
      } catch (error) {
        await this.setAside(slice, error);
      }
    }
    return { version: this.index.version, slices };
  }

  /** Keeps what was saved of a slice that cannot be restored, so that it can still be looked into. */
  async setAside(slice: SavedSlice, error: unknown): Promise<void> {
    const kept = rowKey(slice, 'unreadable');
    const message = `SavedState | ${slice} cannot be restored and starts anew; its text is kept as ${kept}: `;
    logger.error(LogFeatures.GENERAL, message, String(error));
    const place = this.index.rows[slice];
    const text = place && (await this.texts.getItem(rowKey(slice, place)).catch(() => undefined));
    if (text) await this.texts.setItem(kept, text).catch(() => undefined);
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
    const secretTexts = new Map<SavedSlice, string | undefined>();
    const failed = new Map<SavedSlice, unknown>();
    for (const slice of slices) {
      try {
        const { plain, secrets } = takeSecrets(slice, fieldsOf(slice) as PlainRecord);
        const place = otherPlace(last.rows[slice]);
        await this.texts.setItem(rowKey(slice, place), JSON.stringify(plain));
        const secretText = secrets && JSON.stringify(secrets);
        if (secretText !== this.secretTexts.get(slice)) {
          const secretPlace = secretText ? otherPlace(last.secrets[slice]) : undefined;
          if (secretText && secretPlace) {
            await this.secretStore.setSecret(secretKey(slice, secretPlace), secretText);
          }
          secretTexts.set(slice, secretText);
          next.secrets[slice] = secretPlace;
        }
        next.rows[slice] = place;
      } catch (error) {
        // Its last saved form is that of an older version and cannot stand beside the others.
        if (last.rows[slice] && last.version !== stateVersion) throw error;
        failed.set(slice, error);
      }
    }
    await this.texts.setItem(indexKey, JSON.stringify(next));

    this.index = next;
    for (const [slice, text] of secretTexts) this.secretTexts.set(slice, text);
    for (const slice of slices) await this.removeReplaced(slice, last);
    return failed;
  }

  /** Removes secrets that no slice has any more, such as those of a save that broke off. */
  async removeForgottenSecrets(): Promise<void> {
    for (const slice of savedSlices.filter(hasSecrets)) {
      for (const place of places) {
        if (place !== this.index.secrets[slice]) await this.secretStore.removeSecret(secretKey(slice, place));
      }
    }
  }

  private async removeReplaced(slice: SavedSlice, last: Index): Promise<void> {
    const row = last.rows[slice];
    const secret = last.secrets[slice];
    try {
      if (row && row !== this.index.rows[slice]) await this.texts.removeItem(rowKey(slice, row));
      if (secret && secret !== this.index.secrets[slice]) {
        await this.secretStore.removeSecret(secretKey(slice, secret));
      }
    } catch (error) {
      const message = `SavedState | the last form of ${slice} is still there: `;
      logger.warn(LogFeatures.GENERAL, message, String(error));
    }
  }

  private async readSecrets(slice: SavedSlice): Promise<SliceSecrets> {
    const place = this.index.secrets[slice];
    if (!place) return {};
    try {
      const text = await this.secretStore.getSecret(secretKey(slice, place));
      this.secretTexts.set(slice, text);
      return text ? JSON.parse(text) : {};
    } catch (error) {
      const message = `SavedState | the secrets of ${slice} cannot be read: `;
      logger.error(LogFeatures.GENERAL, message, String(error));
      return {};
    }
  }

  private async readIndex(): Promise<Index> {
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
        if (hasSecrets(slice) && (await this.secretStore.getSecret(secretKey(slice, place)))) {
          index.secrets[slice] = place;
        }
      }
    }
    return index;
  }
}
