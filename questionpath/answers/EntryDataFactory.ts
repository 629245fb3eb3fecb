/*
 * Builds answer data from typed numbers and from the texts of info messages. The methods are
 * static and keep no state; whatever buffers and texts they need come in as arguments, and both
 * message sections get their texts through getTextAsync.
 */
import { toExactNumber } from '../buffers/exactNumber';
import type { BufferProvider, TextProvider } from '../collaborators';
import type { Entry } from '../entries/Entry';
import type { InfoMessageEntry } from '../entries/InfoMessageEntry';
import { DoubleNumericData } from '../entrydata/DoubleNumericData';
import { EmptyData } from '../entrydata/EmptyData';
import { FormattedTextData } from '../entrydata/FormattedTextData';
import { IntNumericData } from '../entrydata/IntNumericData';
import { FontStyleType, VisualizationType } from '../enumerations/entryOptions';
import { getPartTextAsync } from '../utilities/textParts';
import { TextPart } from '../values/entryValues';

/** Turns what the driver typed or read into answers. */
export class EntryDataFactory {
  static createNumericEntryData(
    _entry: Entry | undefined,
    text: string,
  ): EmptyData | IntNumericData | DoubleNumericData {
    // Nothing typed stays distinct from a typed 0, which becomes an IntNumericData.
    if (text === '') return new EmptyData(false);
    // Text that is no number counts as 0, and so does -0.
    const value = toExactNumber(text) ?? (Number(text) || 0);
    // The point in the text decides the class, not the value: '5.0' gives a DoubleNumericData, '5'
    // an IntNumericData.
    return text.includes('.') ? new DoubleNumericData(value, false) : new IntNumericData(value, false);
  }

  /** The texts of an info message; `title` stands before its own title. */
  static async createInfoMessageEntryData(
    entry: InfoMessageEntry,
    title: string | undefined,
    bufferProvider: BufferProvider,
    textProvider: TextProvider,
  ): Promise<FormattedTextData> {
    const data = new FormattedTextData(false);
    const { visualization, titleParts, bodyParts } = entry;
    // TitleAndPopup satisfies both checks below, so such a message fills title and body.
    const isShownIn = (place: VisualizationType) =>
      visualization === place || visualization === VisualizationType.TitleAndPopup;

    if (isShownIn(VisualizationType.Title)) {
      if (title) {
        // The separator is added only if title parts follow.
        const text = titleParts.length > 0 ? `${title} - ` : title;
        // The title comes without a part of its own, so one is made up to carry the regular font
        // style.
        data.addTitlePart(text, new TextPart(-1, 0, undefined, FontStyleType.Regular, false));
      }
      for (const part of titleParts) {
        const text = await EntryDataFactory.getTextAsync(part, bufferProvider, textProvider);
        // Parts with an absent or empty text are left out.
        if (text) data.addTitlePart(text, part);
      }
    }
    if (isShownIn(VisualizationType.Popup)) {
      for (const part of bodyParts) {
        const text = await EntryDataFactory.getTextAsync(part, bufferProvider, textProvider);
        if (text) data.addBodyPart(text, part);
      }
    }
    return data;
  }

  static getTextAsync(
    part: TextPart,
    bufferProvider: BufferProvider,
    textProvider: TextProvider,
  ): Promise<string | undefined> {
    return getPartTextAsync(part, bufferProvider, textProvider);
  }
}
