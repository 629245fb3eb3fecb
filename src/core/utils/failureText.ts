/** What a failure says for itself: some parts of the app reject with an error, others with a text. */
export function failureText(failure: unknown): string {
  return failure instanceof Error ? failure.message : String(failure);
}
