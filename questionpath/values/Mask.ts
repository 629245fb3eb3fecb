/** What an answer must look like, and the text that tells the driver so. */
export class Mask {
  constructor(
    public textId: number,
    public regex: string | undefined,
    /** For a format that a screen explains itself. */
    public text?: string,
  ) {}
}
