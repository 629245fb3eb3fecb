/*
 * Gives an entry the properties that are kept as text under numeric codes. A visit walks the field
 * list of the entry's kind, and the `read` of each field calls back into the getters here, which
 * look up the text and convert it. The getters share nothing but the read-only map, so the order
 * of the fields does not matter for reading.
 */
import {
  BufferReference,
  BufferType,
  type Entry,
  InstructionReference,
  Mask,
  SearchArgument,
} from 'questionpath';
import { AlikeEntryVisitor, type EntryKind } from './AlikeEntryVisitor';
import { EntryPropertyType as Code } from './EntryPropertyType';
import { fieldsOf } from './entryFields';

/**
 * Fills the visited entry from its rows of `IS_EntryDetail`, given as values by property code. The counterpart of
 * `EntryPropertyValueCollector`. For a missing row the property gets its default.
 */
export class EntryPropertyPopulator extends AlikeEntryVisitor {
  constructor(private readonly properties?: ReadonlyMap<number, string>) {
    super();
  }

  override visitEntry(entry: Entry, kind: EntryKind): void {
    for (const [name, field] of fieldsOf[kind]) {
      // A field without `read` leaves the property as the entry already has it.
      if (field.read) entry[name] = field.read(this) as never;
    }
  }

  getString(code: Code): string | undefined;
  getString(code: Code, fallback: string): string;
  getString(code: Code, fallback?: string): string | undefined {
    // An empty stored text is returned as it is; the fallback is for a missing row.
    return this.properties?.get(code) ?? fallback;
  }

  /** Only `NUMERIC_VALUE` can have decimals. */
  getNumber(code: Code, fallback = 0): number {
    const text = this.getString(code);
    // Here an empty text counts as missing too, while the text `0` is parsed and gives 0.
    if (!text) return fallback;
    return code === Code.NUMERIC_VALUE ? Number.parseFloat(text) : Number.parseInt(text, 10);
  }

  getBoolean(code: Code): boolean {
    return this.getString(code) === '1';
  }

  getNumberArray(text: string | undefined): number[] {
    return text ? text.split(',').map((number) => Number.parseInt(number, 10)) : [];
  }

  getBufferReference(indexCode: Code, typeCode: Code): BufferReference | undefined {
    // The type decides whether there is a reference. Without its row the -1 matches none of the
    // known types, and the index is never read.
    const type = this.getNumber(typeCode, -1);
    const isKnown = type === BufferType.Int || type === BufferType.Double || type === BufferType.String;
    return isKnown ? new BufferReference(this.getNumber(indexCode), type) : undefined;
  }

  getInstructionReference(typeCode: Code, idCode: Code): InstructionReference | undefined {
    const type = this.getNumber(typeCode, -1);
    // Type 0 means no reference, just as a missing row does.
    return type > 0 ? new InstructionReference(type, this.getNumber(idCode), 0) : undefined;
  }

  getTextMask(): Mask | undefined {
    const textId = this.getNumber(Code.HINT_TEXT_ID);
    const regex = this.getString(Code.REGEX_MASK);
    // One of the two is enough for a mask. A text id of 0 or -1 with an empty expression gives
    // none.
    return textId > 0 || regex ? new Mask(textId, regex) : undefined;
  }

  getSearchArguments(): SearchArgument[] {
    const text = this.getString(Code.SEARCH_ARGUMENTS);
    if (!text) return [];
    // Parsed JSON holds plain objects, so the arguments and their buffers are built again as
    // instances of their classes.
    return (JSON.parse(text) as SearchArgument[]).map(
      ({ column, storage, compareType }) =>
        new SearchArgument(column, storage && new BufferReference(storage.index, storage.type), compareType),
    );
  }
}
