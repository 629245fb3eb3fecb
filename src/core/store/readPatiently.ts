const pauses = [100, 400, 1000];

/** A store can be busy for a moment. What it does not give after a second and a half counts as unreadable. */
export async function readPatiently<Result>(read: () => Promise<Result>): Promise<Result> {
  for (const pause of pauses) {
    try {
      return await read();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
  return read();
}
