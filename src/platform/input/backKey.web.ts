const listeners: (() => boolean)[] = [];

/**
 * The browser's back button removes an entry of the history that the app has added. The entry is added again at once,
 * so the app stays open.
 */
export function onBackKey(listener: () => boolean): () => void {
  if (listeners.length === 0) {
    if (history.state?.key !== 'app') keepEntry();
    window.addEventListener('popstate', onBack);
  }
  listeners.push(listener);
  return () => {
    const index = listeners.lastIndexOf(listener);
    if (index >= 0) listeners.splice(index, 1);
    if (listeners.length === 0) window.removeEventListener('popstate', onBack);
  };
}

function keepEntry(): void {
  history.pushState({ key: 'app' }, '');
}

function onBack(): void {
  keepEntry();
  [...listeners].reverse().some((listener) => listener());
}
