import { useEffect } from 'react';

/** While there is a top layer, Escape asks it to close. */
export function useCloseRequest(topLayer: string | undefined, onRequestClose?: () => void): void {
  useEffect(() => {
    if (topLayer === undefined) return;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.isComposing) return;
      event.stopPropagation();
      onRequestClose?.();
    };
    // In the capture phase, because text fields stop these events.
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  }, [topLayer, onRequestClose]);
}
