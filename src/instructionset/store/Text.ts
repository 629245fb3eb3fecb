/** A text of the instruction set in one language. */
export class Text {
  constructor(
    public textId: number,
    /** The place of the language in the table of supported languages. */
    public languageId: number,
    public text: string,
    public versionId?: number,
  ) {}
}
