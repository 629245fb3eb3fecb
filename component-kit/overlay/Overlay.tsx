import { type ReactNode, useContext, useId, useLayoutEffect } from 'react';
import { TranslateContext } from '../i18n/TranslateContext';
import { ThemeContext } from '../themes/useTheme';
import { OverlayContext, type Overlays, OverlaysOnView } from './OverlayContext';
import { OverlayHost } from './OverlayHost';

interface OverlayProps {
  /** Without it, the back key and Escape do nothing while this is the top layer. */
  onRequestClose?: () => void;
  children?: ReactNode;
}

/**
 * Renders its children over the whole screen while it is mounted. They have the contexts of the `OverlayHost`, but the
 * theme and language of this place.
 */
export function Overlay(props: OverlayProps) {
  const overlays = useContext(OverlayContext);
  if (overlays) return <HostedOverlay overlays={overlays} {...props} />;
  return (
    <OverlayHost>
      <Overlay {...props} />
    </OverlayHost>
  );
}

function HostedOverlay({ overlays, onRequestClose, children }: OverlayProps & { overlays: Overlays }) {
  const id = useId();
  const theme = useContext(ThemeContext);
  const translate = useContext(TranslateContext);
  const isOnView = useContext(OverlaysOnView);

  useLayoutEffect(() => {
    const content = (
      <ThemeContext value={theme}>
        <TranslateContext value={translate}>
          <OverlaysOnView value={isOnView}>{children}</OverlaysOnView>
        </TranslateContext>
      </ThemeContext>
    );
    overlays.show({ id, content, onRequestClose, isHidden: !isOnView });
  }, [overlays, id, theme, translate, isOnView, children, onRequestClose]);

  useLayoutEffect(() => () => overlays.hide(id), [overlays, id]);

  return null;
}
