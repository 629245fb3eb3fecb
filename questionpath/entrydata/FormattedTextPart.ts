import type { FontStyleType } from '../enumerations/FontStyleType';

/** One part of a message with its text looked up. */
export class FormattedTextPart {
  constructor(
    public text: string,
    public order: number,
    public fontStyle: FontStyleType,
    public newLineAfter: boolean,
  ) {}
}
