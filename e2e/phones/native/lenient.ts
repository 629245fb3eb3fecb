/**
 * A native module of which only a part is simulated. Every other function does nothing and returns `result`. An unknown
 * constant is such a function as well, and therefore truthy: define those that must not be.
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
