/** A kind of document that the driver can choose for a scan. */
export class DocTypeAtWork {
  constructor(
    public docTypeUniqueId: number,
    public textId: number,
    public isActive: boolean,
    public versionId?: number,
  ) {}
}
