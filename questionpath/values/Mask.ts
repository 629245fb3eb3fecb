/** What an answer must look like, and the text that tells the driver so. */
export class Mask {
  constructor(
    public textId: number,
    public regex: string | undefined,
  ) {}
}
