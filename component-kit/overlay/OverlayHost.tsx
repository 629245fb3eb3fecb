import { type ReactNode, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isRightToLeft } from '../layout/isRightToLeft';
import { OverlayContext, type OverlayLayer, type Overlays } from './OverlayContext';
import { OverlayPane } from './OverlayPane';
import { useCloseRequest } from './useCloseRequest';
import { useDoubleTapShield } from './useDoubleTapShield';

/**
 * Stands around all screens and draws dialogs, sheets and spinners over them, the latest on top. Only the
 * top layer can be touched, focused or closed. One host serves all platforms: a native window for each
 * layer would leave the screen blocked on iOS when one opens while another closes.
 */
export function OverlayHost({ children }: { children?: ReactNode }) {
  const touchHandlers = useDoubleTapShield();
  return (
    // Browsers lay out from the right only what lies in a view that says so; phones know it by themselves.
    <View {...touchHandlers} {...{ dir: isRightToLeft() ? 'rtl' : 'ltr' }} style={styles.host}>
      <Layers>{children}</Layers>
    </View>
  );
}

/** Apart from the host: in a browser every view and text beneath is drawn anew with the one that names a direction. */
function Layers({ children }: { children?: ReactNode }) {
  const [layers, setLayers] = useState<readonly OverlayLayer[]>([]);
  const overlays = useMemo<Overlays>(
    () => ({
      show: (layer) =>
        setLayers((shown) =>
          shown.some(({ id }) => id === layer.id)
            ? shown.map((other) => (other.id === layer.id ? layer : other))
            : [...shown, layer],
        ),
      hide: (id) => setLayers((shown) => shown.filter((layer) => layer.id !== id)),
    }),
    [],
  );
  const top = layers.at(-1);
  useCloseRequest(top?.id, top?.onRequestClose);

  return (
    <OverlayContext value={overlays}>
      <OverlayPane covered={top !== undefined}>{children}</OverlayPane>
      {layers.map(({ id, content }) => (
        <OverlayPane key={id} modal covered={id !== top?.id}>
          {content}
        </OverlayPane>
      ))}
    </OverlayContext>
  );
}

const styles = StyleSheet.create({ host: { flex: 1 } });
