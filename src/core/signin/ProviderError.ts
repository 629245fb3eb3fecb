/** A refusal of the identity provider: its code, its text and the status. Without an answer there is no status. */
export class ProviderError extends Error {
  constructor(
    override readonly name: string,
    message: string,
    readonly status?: number,
  ) {
    super(message);
  }
}
