import type {
  ActionType,
  PlanningContextProxy,
  PlanningLevelType,
  SetHyperlinkEntry,
  ShowTableContentsEntry,
} from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { AppThunk } from '../../core/store/AppStore';
import type { QuestionPathActionOf } from '../state/questionPathAction';

interface EntryDataActions {
  uploadDocImage(): AppThunk<Promise<void>>;
  setLoadJobs(
    planningLevel: PlanningLevelType | undefined,
    placeId: number | undefined,
  ): AppThunk<Promise<void>>;
  loadProducts(
    planningContext: PlanningContextProxy | undefined,
    selectedPlanItem: { PlanningId?: number } | undefined,
  ): AppThunk<Promise<void>>;
  loadPlanningItemsForSTCEntry(
    entry: ShowTableContentsEntry,
    actionType: ActionType,
  ): AppThunk<Promise<void>>;
  setHyperlinks(
    planningContext: PlanningContextProxy,
    configurationKey: string,
    entry: SetHyperlinkEntry,
  ): AppThunk<Promise<void>>;
  setShares(planningContext: PlanningContextProxy, configurationKey: string): AppThunk<Promise<void>>;
  createUnplannedItem(displayText: string): AppThunk<Promise<void>>;
  /** Nothing when there are no pictures; dispatching that changes nothing. */
  deleteAllPictures(): QuestionPathActionOf<'deleteAllPictures'> | undefined;
}

/** What an entry offers to choose from, and what it sends. */
export const entryDataActions: EntryDataActions = {
  uploadDocImage: () => notBuilt('uploadDocImage'),
  setLoadJobs: () => notBuilt('setLoadJobs'),
  loadProducts: () => notBuilt('loadProducts'),
  loadPlanningItemsForSTCEntry: () => notBuilt('loadPlanningItemsForSTCEntry'),
  setHyperlinks: () => notBuilt('setHyperlinks'),
  setShares: () => notBuilt('setShares'),
  createUnplannedItem: () => notBuilt('createUnplannedItem'),
  deleteAllPictures: () => notBuilt('deleteAllPictures'),
};
