const pauseAfterFailure = 1000;

/** Loads a part of the app's code, and tries again until it is there: a browser may have no network. */
export async function loadPatiently<Module>(getModule: () => Promise<Module>): Promise<Module> {
  for (;;) {
    try {
      return await getModule();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, pauseAfterFailure));
    }
  }
}
