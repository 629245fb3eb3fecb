import { notBuilt } from '../../core/notBuilt';

/** Asks a driver who stands still what he is doing. */
export const WhatHappensPopupController = {
  start: async (): Promise<void> => notBuilt('WhatHappensPopupController'),
  /** Times the next reminder from now, if one was to come. */
  restart: async (): Promise<void> => notBuilt('WhatHappensPopupController'),
};
