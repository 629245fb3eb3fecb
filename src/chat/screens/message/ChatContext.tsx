import { createContext, type ReactNode, useState } from 'react';

export interface DocumentViewer {
  /** True while a document is being fetched for the viewer, or shown in it. */
  readonly isPDFVisible: boolean;
  setPDFVisible(isVisible: boolean): void;
}

/** Shared by the bubbles of a page, so that a second tap does not open a second viewer. */
export const ChatContext = createContext<DocumentViewer | undefined>(undefined);

export function DocumentViewerScope({ children }: { children: ReactNode }) {
  // A plain object, since nothing is drawn from it and the next tap may come before a new state.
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
