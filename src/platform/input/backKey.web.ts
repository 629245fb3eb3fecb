const listeners: (() => boolean)[] = [];

/** The browser's back button: it leaves an entry of ours, which is put back at once, so the app stays. */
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
