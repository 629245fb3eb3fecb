/** A text that stands in for another one. */
export class AlternativeText {
  entryID = 0;

  constructor(
    public rootTextID: number,
    public calledFrom: string | number,
    public textID?: number,
    public versionId?: number,
  ) {}
}
