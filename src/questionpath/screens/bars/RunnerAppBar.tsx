import { Divider } from 'component-kit/basics/Divider';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import type { ActionType } from 'questionpath';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import { closeInnerView, isInnerViewOpen } from '../steps/closeInnerView';
import { CustomAppBar } from './CustomAppBar';
import { getPathTitle, isLoginWorkflow } from './getPathTitle';

interface RunnerAppBarProps {
  actionType?: ActionType;
  onClose: () => void;
}

/** The workflow's name, the way out, and the way back from what an entry has opened. */
export function RunnerAppBar({ actionType, onClose }: RunnerAppBarProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const kind = getActionTypeName(actionType);
  const title = useSelector((state: RootState) => getPathTitle(t, state.questionPath[kind], state));
  const canClose = useSelector(({ questionPath }: RootState) => !isLoginWorkflow(questionPath[kind]));
  const isSearching = useSelector(({ questionPath }: RootState) => questionPath.isSearchBarVisible);
  const canGoBack = useSelector(isInnerViewOpen);
  return (
    <>
      <CustomAppBar
        title={title}
        showSearchBar={isSearching}
        onBack={canGoBack ? () => dispatch(closeInnerView) : undefined}
        icon={canClose && <Icon>close</Icon>}
        onClose={onClose}
      />
      <Divider />
    </>
  );
}
