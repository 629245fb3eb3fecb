/**
 * A native module of which only a part is played: any other function of it does nothing and gives `result`. An unknown
 * constant is such a function too, and so counts as true: name those that must not.
 */
export function lenient<Played extends object>(played: Played, result?: () => unknown): Played {
  return new Proxy(played, {
    get(target, name) {
      if (name in target || typeof name !== 'string' || /^(then$|_|\$\$)/.test(name))
        return Reflect.get(target, name);
      return name.endsWith('Async') ? async () => result?.() : () => result?.();
    },
  });
}
