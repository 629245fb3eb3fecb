import { notBuilt } from '../../core/notBuilt';

/** Asks a driver who stands still what he is doing. */
export const WhatHappensPopupController = {
  start: async (): Promise<void> => notBuilt('WhatHappensPopupController'),
};
