import { useRef, useState } from 'react';

export interface Gate {
  isClosed: boolean;
  /** False when the gate was closed already, also by a call since the last drawing. */
  close(): boolean;
  open(): void;
}

/** Lets one barcode through. The camera reports the same one again before the first report has been drawn. */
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
