import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';

/** Whether the question has opened something that the driver can go back from. */
export const isInnerViewOpen = ({ questionPath }: RootState): boolean => {
  const { isDocumentType, isQPCameraVisible, isSearchBarVisible, allowBack } = questionPath;
  return isDocumentType || isQPCameraVisible || isSearchBarVisible || allowBack;
};

export function closeInnerView(dispatch: AppDispatch): void {
  dispatch(questionPathCreators.setSearchBarVisible(false));
  dispatch(questionPathCreators.setQPCameraVisible(false));
  dispatch(questionPathCreators.updateSearchText(''));
  dispatch(questionPathCreators.showDocumentType(false));
  dispatch(questionPathCreators.allowBack(false));
}
