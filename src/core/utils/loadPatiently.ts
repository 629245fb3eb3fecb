const pauseAfterFailure = 1000;

/** The code, as soon as it can be had: a browser without network gets it when the network is back. */
export async function loadPatiently<Module>(getModule: () => Promise<Module>): Promise<Module> {
  for (;;) {
    try {
      return await getModule();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, pauseAfterFailure));
    }
  }
}
