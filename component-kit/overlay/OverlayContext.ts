import { createContext, type ReactNode } from 'react';

export interface OverlayLayer {
  id: string;
  content: ReactNode;
  /** Called at the back key or Escape while the layer is the top one. */
  onRequestClose?: () => void;
  /** Whether the page of the layer is behind another one. */
  isHidden?: boolean;
}

export interface Overlays {
  /** Adds a layer on top, or updates an existing one. */
  show: (layer: OverlayLayer) => void;
  hide: (id: string) => void;
}

export const OverlayContext = createContext<Overlays | undefined>(undefined);

/**
 * Whether layers are visible. False in a page that stays open behind others, so that its dialogs do not cover those. They
 * come back with the page.
 */
export const OverlaysOnView = createContext(true);
