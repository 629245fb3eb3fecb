/** Nothing to do in a browser: only phones hand an app's data on to another phone. */
export async function clearDocuments(): Promise<void> {}
