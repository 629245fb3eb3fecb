import { useCallback, useState } from 'react';

/**
 * Runs what takes in new images, and tells whether it still does. A slow phone needs a moment for a photo, and a driver
 * who went on in that moment would leave it behind.
 */
export function useTakingIn() {
  const [count, setCount] = useState(0);
  const takeIn = useCallback(async (images: () => Promise<void>) => {
    setCount((before) => before + 1);
    await images().finally(() => setCount((before) => before - 1));
  }, []);
  return { isTakingIn: count > 0, takeIn };
}
