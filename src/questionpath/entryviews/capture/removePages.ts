import type { AppThunk } from '../../../core/store/AppStore';
import { questionPathActions } from '../../questionPathActions';
import type { ScannedPage } from '../../state/QuestionPathState';

/** The path has one list for all its documents, in which each removal moves what comes after it. */
export function removePages(pages: readonly ScannedPage[]): AppThunk {
  return (dispatch, getState) => {
    for (const page of pages) {
      const index = getState().questionPath.scannedPages.indexOf(page);
      if (index >= 0) dispatch(questionPathActions.deleteDocument(index));
    }
  };
}
