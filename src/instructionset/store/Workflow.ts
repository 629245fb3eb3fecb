/** A workflow of the schedule whose instruction set is stored. */
export class Workflow {
  constructor(
    public workflowId: string,
    public versionId: number,
    public questionPathId: number,
    /** In milliseconds: when it was last stored, fetched again or started. */
    public lastSelectedTime: number,
  ) {}
}
