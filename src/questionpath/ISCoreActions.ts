import { instructionSetArrival } from '@/instructionset/arrival/instructionSetArrival';
import { coreActions } from './actions/coreActions';

/** How the app gets its instruction set, and how it starts and closes the question paths in it. */
export const ISCoreActions = { ...coreActions, ...instructionSetArrival };
