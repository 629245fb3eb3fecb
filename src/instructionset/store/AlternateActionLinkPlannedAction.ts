/** An action that the driver may take in place of a planned one. */
export class AlternateActionLinkPlannedAction {
  constructor(
    public actionId: number,
    /** The planned action. */
    public plyxPlaceActionId: number,
    public versionId?: number,
  ) {}
}
