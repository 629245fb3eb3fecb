/** The header of an instruction set. */
export class InstructionSetInfo {
  constructor(
    public version: number,
    public company: string,
    public framework: string,
  ) {}
}
