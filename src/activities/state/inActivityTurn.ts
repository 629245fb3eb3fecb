import { takeTurns } from '../../core/utils/takeTurns';

/**
 * Runs what opens and closes activities one after the other: the driver, the GPS and a vehicle that is being linked may
 * all begin one at the same moment.
 */
export const inActivityTurn = takeTurns();
