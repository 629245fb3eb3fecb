import { createContext, type ReactNode, useState } from 'react';

export interface DocumentViewer {
  /** A document is on its way to the viewer, or is shown in it. */
  readonly isPDFVisible: boolean;
  setPDFVisible(isVisible: boolean): void;
}

/** Shared by the bubbles of a page, so that a second tap opens no second viewer. */
export const ChatContext = createContext<DocumentViewer | undefined>(undefined);

export function DocumentViewerScope({ children }: { children: ReactNode }) {
  // Nothing is drawn from it, and the next tap may come before anything could be.
  const [viewer] = useState(() => {
    const flag = {
      isPDFVisible: false,
      setPDFVisible: (isVisible: boolean) => {
        flag.isPDFVisible = isVisible;
      },
    };
    return flag;
  });
  return <ChatContext value={viewer}>{children}</ChatContext>;
}
