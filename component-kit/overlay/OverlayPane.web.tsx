import { type RefObject, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { OverlayPaneProps } from './OverlayPaneProps';

export function OverlayPane({ covered, modal = false, hidden = false, children }: OverlayPaneProps) {
  const pane = useRef<HTMLElement>(null);

  useLayoutEffect(() => {
    pane.current?.toggleAttribute('inert', covered);
  }, [covered]);

  useLayoutEffect(() => (modal && pane.current ? takeFocus(pane.current) : undefined), [modal]);

  return (
    <View
      ref={pane as unknown as RefObject<null>}
      style={[modal ? [StyleSheet.absoluteFill, styles.modal] : styles.page, hidden && styles.hidden]}
      role={modal ? 'dialog' : undefined}
      aria-modal={modal || undefined}
      tabIndex={modal ? -1 : undefined}
    >
      {children}
    </View>
  );
}

/** Focuses the pane, unless a field in it has the focus already. The returned function restores the focus. */
function takeFocus(pane: HTMLElement): () => void {
  const before = document.activeElement;
  const isInside = pane.contains(before);
  if (!isInside) pane.focus({ preventScroll: true });
  return () => {
    // The elements below can only be focused after this update of the page.
    queueMicrotask(() => {
      const isFree = !document.activeElement || document.activeElement === document.body;
      if (isFree && !isInside && before instanceof HTMLElement && before.isConnected) {
        before.focus({ preventScroll: true });
      }
    });
  };
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  hidden: { display: 'none' },
  // No outline, because the pane itself has the focus until something in it is focused.
  modal: { outlineStyle: 'none' } as unknown as ViewStyle,
});
