import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';

/** Ends the search, so that the next list is not filtered. */
export function closeSearch(dispatch: AppDispatch, getState: () => RootState): void {
  if (!getState().questionPath.isSearchBarVisible) return;
  dispatch(questionPathCreators.setSearchBarVisible(false));
  dispatch(questionPathCreators.updateSearchText(''));
}
