import { createContext, type ReactNode } from 'react';

export interface OverlayLayer {
  id: string;
  content: ReactNode;
  /** Called at the back key or Escape while the layer is the top one. */
  onRequestClose?: () => void;
}

export interface Overlays {
  /** Adds a layer on top, or updates an existing one. */
  show: (layer: OverlayLayer) => void;
  hide: (id: string) => void;
}

export const OverlayContext = createContext<Overlays | undefined>(undefined);
