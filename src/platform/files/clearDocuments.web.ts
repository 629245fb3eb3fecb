/** Only phones hand an app's data on. */
export async function clearDocuments(): Promise<void> {}
