import { useEffect } from 'react';

/** While a layer is on top, Escape asks it to close. */
export function useCloseRequest(topLayer: string | undefined, onRequestClose?: () => void): void {
  useEffect(() => {
    if (topLayer === undefined) return;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.isComposing) return;
      event.stopPropagation();
      onRequestClose?.();
    };
    // Text fields keep their keys to themselves, so listen before they do.
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  }, [topLayer, onRequestClose]);
}
