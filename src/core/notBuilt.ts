/** Stands in the place of an operation whose name and form are agreed but which nobody has written yet. */
export function notBuilt(name: string): never {
  throw new Error(`${name} is not built yet`);
}
