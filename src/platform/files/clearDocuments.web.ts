/** Not needed in a browser: only phones transfer the data of an app to another phone. */
export async function clearDocuments(): Promise<void> {}
