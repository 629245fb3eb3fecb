/*
 * Binds the workflow details in the store to the header and the runner. The action type and
 * visibility are read from `qpDetails` and passed down, while the state kept under that type's
 * name decides whether going back is allowed. Closing runs the other way: the runner calls
 * `onCloseQp`, which dispatches an undefined action type and `false`.
 */
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import type { PageProps } from '@/core/pages/pageRegistry';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathCreators } from '../actions/questionPathCreators';
import { getActionTypeName } from '../state/QuestionPathState';
import { isLoginWorkflow } from './bars/getPathTitle';
import { QuestionPathRunner } from './QuestionPathRunner';
import { returnFromPath } from './steps/returnFromPath';

/** The page on which the driver works through a workflow, question by question. */
export function QuestionPathPage({ navigation }: Pick<PageProps, 'navigation'>) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const actionType = useSelector(({ questionPath }: RootState) => questionPath.qpDetails.actionType);
  const visible = useSelector(({ questionPath }: RootState) => questionPath.qpDetails.visible);
  // Read from the state of the current kind of path, so it follows a change of `actionType`. While
  // true, `onGoBack` short-circuits and `returnFromPath` is not dispatched.
  const staysOpen = useSelector(({ questionPath }: RootState) =>
    isLoginWorkflow(questionPath[getActionTypeName(actionType)]),
  );
  // Logs the first value too, then one line per change; a new `actionType` alone logs nothing.
  useEffect(() => {
    logger.info(LogFeatures.QUESTIONPATH, 'QuestionPath | qpDetails.visible', visible);
  }, [visible]);

  return (
    <>
      <HeaderBarHandler
        navigation={navigation}
        title={t('pagesNames.questionPath', 'QuestionPath')}
        // The back key leads to the page where the workflow was opened, but not past the questions that begin and end
        // the shift.
        onGoBack={() => !staysOpen && dispatch(returnFromPath(navigation))}
        overruleDefaultGoBack
      />
      <QuestionPathRunner
        actionType={actionType}
        visible={visible}
        onCloseQp={() => dispatch(questionPathCreators.setQpDetails(undefined, false))}
      />
    </>
  );
}
