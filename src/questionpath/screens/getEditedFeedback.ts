import type { QuestionPathFeedback } from 'questionpath';
import type { ActionState } from '../state/QuestionPathState';

type Answers = Pick<ActionState, 'currentFeedback' | 'feedbacks'>;

/** The recorded answer that the driver has gone back to. One that is only offered again is not recorded. */
export const getEditedFeedback = ({
  currentFeedback,
  feedbacks,
}: Answers): QuestionPathFeedback | undefined =>
  currentFeedback && feedbacks.find(({ feedbackId }) => feedbackId === currentFeedback.feedbackId);
