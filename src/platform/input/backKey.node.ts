const listeners: (() => boolean)[] = [];

/** For tests: the driver presses the back key. Returns whether a listener has handled it. */
export function pressBackKey(): boolean {
  return [...listeners].reverse().some((listener) => listener());
}

export function onBackKey(listener: () => boolean): () => void {
  listeners.push(listener);
  return () => {
    const index = listeners.lastIndexOf(listener);
    if (index >= 0) listeners.splice(index, 1);
  };
}
