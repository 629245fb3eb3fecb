import type { AppDispatch } from '../../../core/store/AppStore';
import type { RootState } from '../../../core/store/RootState';
import { questionPathCreators } from '../../actions/questionPathCreators';

/** The next list starts unfiltered. */
export function closeSearch(dispatch: AppDispatch, getState: () => RootState): void {
  if (!getState().questionPath.isSearchBarVisible) return;
  dispatch(questionPathCreators.setSearchBarVisible(false));
  dispatch(questionPathCreators.updateSearchText(''));
}
