/** How a part of an info message is drawn. */
export enum FontStyleType {
  Regular = 1,
  Bold = 2,
  Underline = 3,
  BoldAndUnderline = 4,
}
