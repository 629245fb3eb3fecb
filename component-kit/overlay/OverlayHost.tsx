import { type ReactNode, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isRightToLeft } from '../layout/isRightToLeft';
import { OverlayContext, type OverlayLayer, type Overlays } from './OverlayContext';
import { OverlayPane } from './OverlayPane';
import { useCloseRequest } from './useCloseRequest';
import { useDoubleTapShield } from './useDoubleTapShield';

/**
 * Wraps all screens, and shows dialogs, sheets and spinners over them, the latest on top. Only the top layer can be
 * touched, focused or closed. Not done with native windows: iOS blocks the screen when one opens while another closes.
 */
export function OverlayHost({ children }: { children?: ReactNode }) {
  const touchHandlers = useDoubleTapShield();
  return (
    // A browser needs `dir` for right-to-left layouts. Phones use their own setting.
    <View {...touchHandlers} {...{ dir: isRightToLeft() ? 'rtl' : 'ltr' }} style={styles.host}>
      <Layers>{children}</Layers>
    </View>
  );
}

/** A component of its own, because in a browser a component with `dir` renders all texts and views in it again. */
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
  const top = layers.findLast(({ isHidden }) => !isHidden);
  useCloseRequest(top?.id, top?.onRequestClose);

  return (
    <OverlayContext value={overlays}>
      <OverlayPane covered={top !== undefined}>{children}</OverlayPane>
      {layers.map(({ id, content, isHidden }) => (
        <OverlayPane key={id} modal covered={id !== top?.id} hidden={isHidden}>
          {content}
        </OverlayPane>
      ))}
    </OverlayContext>
  );
}

const styles = StyleSheet.create({ host: { flex: 1 } });
