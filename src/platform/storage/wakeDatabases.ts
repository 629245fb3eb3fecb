/** A phone's databases need no time to get ready. */
export async function wakeDatabases(): Promise<void> {}
