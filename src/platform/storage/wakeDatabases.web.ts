/** A browser has to fetch SQLite and start it in a worker, which it can do while the app's own code is on its way. */
export async function wakeDatabases(): Promise<void> {
  const { openDatabase } = await import('./database');
  await (await openDatabase(':memory:')).close();
}
