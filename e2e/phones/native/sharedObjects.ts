type Listener = (...args: unknown[]) => void;

const listenersOf = new WeakMap<object, Map<string, Set<Listener>>>();

/** The base classes of Expo's modules. They have no fields of their own, because the app may use any name for one. */
export class EventEmitter {
  addListener(name: string, listener: Listener) {
    listeners(this, name).add(listener);
    return { remove: () => this.removeListener(name, listener) };
  }

  removeListener(name: string, listener: Listener): void {
    listeners(this, name).delete(listener);
  }

  removeAllListeners(name: string): void {
    listeners(this, name).clear();
  }

  listenerCount(name: string): number {
    return listeners(this, name).size;
  }

  emit(name: string, ...args: unknown[]): void {
    for (const listener of [...listeners(this, name)]) listener(...args);
  }
}

export class SharedObject extends EventEmitter {
  release(): void {}
}

function listeners(emitter: object, name: string): Set<Listener> {
  const byName = listenersOf.get(emitter) ?? new Map<string, Set<Listener>>();
  const found = byName.get(name) ?? new Set();
  listenersOf.set(emitter, byName.set(name, found));
  return found;
}
