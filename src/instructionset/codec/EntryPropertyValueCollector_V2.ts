import type { Entry } from 'questionpath';
import type { EntryPropertyType } from './EntryPropertyType';
import { EntryPropertyValueCollector } from './EntryPropertyValueCollector';

/** `EntryPropertyValueCollector` with the version of the instruction set at the start of each row. */
export class EntryPropertyValueCollector_V2 extends EntryPropertyValueCollector {
  constructor(public readonly versionId: number) {
    super();
  }

  override insertString(entry: Entry, code: EntryPropertyType, text: string | undefined): void {
    this.values.push(this.versionId);
    super.insertString(entry, code, text);
  }
}
