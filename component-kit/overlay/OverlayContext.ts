import { createContext, type ReactNode } from 'react';

export interface OverlayLayer {
  id: string;
  content: ReactNode;
  /** Asked by the back key or Escape while the layer is the top one. */
  onRequestClose?: () => void;
}

export interface Overlays {
  /** Puts a layer on top, or renews one that is shown. */
  show: (layer: OverlayLayer) => void;
  hide: (id: string) => void;
}

export const OverlayContext = createContext<Overlays | undefined>(undefined);
