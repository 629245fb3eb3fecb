import { useRef, useState } from 'react';

export interface Gate {
  isClosed: boolean;
  /** Gives false when it was closed already, also when nothing has been drawn since. */
  close(): boolean;
  open(): void;
}

/** A camera reports the same barcode again before the first report has been drawn. Only one gets through. */
export function useGate(): Gate {
  const [isClosed, setIsClosed] = useState(false);
  const latest = useRef(false);
  return {
    isClosed,
    close() {
      if (latest.current) return false;
      latest.current = true;
      setIsClosed(true);
      return true;
    },
    open() {
      latest.current = false;
      setIsClosed(false);
    },
  };
}
