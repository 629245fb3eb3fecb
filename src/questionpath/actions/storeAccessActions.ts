import { notBuilt } from '../../core/notBuilt';
import type { AppThunk } from '../../core/store/AppStore';
import { __setDbHelper, getDbHelper } from '../../instructionset/store/getDbHelper';

interface StoreAccessActions {
  getDbHelper: typeof getDbHelper;
  __setDbHelper: typeof __setDbHelper;
  /** The text ids of the actions that the store knows. */
  getActionTextIds(actionIds: readonly number[]): Promise<Map<number, number>>;
  /** Ends the state after a restart in which the texts are still missing. */
  updateTexts(): AppThunk<Promise<void>>;
}

/** The stored instruction set. */
export const storeAccessActions: StoreAccessActions = {
  getDbHelper,
  __setDbHelper,
  getActionTextIds: () => notBuilt('getActionTextIds'),
  updateTexts: () => notBuilt('updateTexts'),
};
