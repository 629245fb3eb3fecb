export interface TextProvider {
  /** A text of the instruction set in the driver's language. */
  getTextByIdAsync(textId: number): Promise<string | undefined>;
}
