import {
  type ActionType,
  DocumentData,
  type EntryData,
  InstructionType,
  SetPictureData,
  SignatureData,
  StringData,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { steps } from '@/core/store/saving/steps';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { getDocTypeNumber } from '@/core/utils/getDocTypeNumber';
import { withinTime } from '@/core/utils/promises';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { type DocAnswer, takeDocImages } from '@/questionpath/actions/takeDocImages';
import { SignatureFormData } from '@/questionpath/forms/formdata/SignatureFormData';
import type { FormDataItem } from '@/questionpath/forms/QuestionPathForm';
import { FormFeatureType } from '@/questionpath/forms/QuestionPathForm';
import { ImageTypes } from '@/questionpath/module/ImageTypes';
import { inTurn } from '@/questionpath/module/inTurn';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { sendDocImageForUpload } from '@/questionpath/reports/questionPathSender';
import type { AttachedImage } from '@/questionpath/state/QuestionPathState';
import { getActionTypeName, getImageNames } from '@/questionpath/state/QuestionPathState';
import { closeSearch } from './closeSearch';
import { tryWaiting } from './tryWaiting';

/** Milliseconds. Images that the queue has no room for go out at once, which takes longer than a driver can wait. */
const longestWait = 10_000;

/**
 * Records the answer and goes on to the next question; resolves when that is done. Everything that belongs to the
 * answer is taken at once: by then the path may have ended and have emptied it. False when the answer is refused.
 */
export function confirmAnswer(actionType: ActionType, answer: EntryData): AppThunk<Promise<boolean>> {
  return async (dispatch, getState) => {
    dispatch(closeSearch);
    dispatch(questionPathActions.clearAllProducts());
    const { questionPath } = getState();
    const { currentQuestion } = questionPath[getActionTypeName(actionType)];
    const { currentForm, currentAnswer: formAnswer } = questionPath.forms;
    if (questionPath.entryError && isProblemKind(currentQuestion?.instructionType)) {
      if (!questionPath.nextError) dispatch(questionPathActions.setNextError(true));
      logInfo('return on error: ', currentQuestion?.id);
      return false;
    }

    const index = questionPath.currentFeedbackIndex + 1;
    dispatch(questionPathActions.setCurrentFeedbackIndex(index));
    // Never what was answered: log files can be mailed.
    logInfo('answer: ', { entryId: currentQuestion?.id, kind: answer.type });

    const hasForm = currentForm && formAnswer?.formId;
    // The form outlives its question, and a signature that is not confirmed yet has to wait for its own answer.
    const isSigned =
      answer instanceof SignatureData && currentForm?.formFeatureType === FormFeatureType.Signature;
    const isPartOfMore = Boolean(hasForm || isSigned || toDocAnswer(answer, questionPath.attachedImages));
    const record = async () => {
      let recorded: Promise<void> | undefined;
      if (hasForm) {
        recorded = dispatch(questionPathActions.setFormFeedback(currentForm, formAnswer));
        // Left there, every later answer would record it again.
        dispatch(questionPathActions.setFormAnswer());
      }
      const sent = dispatch(isSigned ? sendSignature(formAnswer) : sendImages(actionType, answer, recorded));
      // Whoever kills the app after the answer leaves nobody who would send its images, so the queue gets them first.
      const isQueued = inTurn(actionType, () => withinTime(longestWait, sent).catch(() => undefined));
      const { previousFeedbacks } = questionPath;
      const answered = dispatch(
        questionPathActions.answerQuestion(
          actionType,
          withoutTrailingSpace(answer),
          index,
          previousFeedbacks,
          isPartOfMore,
        ),
      );
      await Promise.all([isQueued, answered]);
    };

    if (isPartOfMore) {
      // An answer counts together with what goes with it, and the driver goes on when all of that is saved.
      dispatch(questionPathActions.setProcessing(true));
      await steps
        .take(record)
        // Other work can be open, and is saved with it.
        .then(() => steps.whenRequestsCount())
        .finally(() => dispatch(questionPathActions.setProcessing(false)));
    } else {
      await record();
    }
    return true;
  };
}

const logInfo = (text: string, part: unknown) =>
  logger.info(LogFeatures.QUESTIONPATH, `QuestionPath | onConfirmQuestion | ${text}`, part);

const isProblemKind = (kind: InstructionType | undefined) =>
  kind === InstructionType.SetProblem || kind === InstructionType.SetExtraInfo;

const withoutTrailingSpace = (answer: EntryData) =>
  answer instanceof StringData && answer.data
    ? new StringData(answer.data.trimEnd(), answer.isAutoGenerated)
    : answer;

/** The office gets the images after the answer to the form that they belong to. Not every path has forms. */
function sendImages(
  actionType: ActionType,
  answer: EntryData,
  recorded: Promise<void> | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { questionPath } = getState();
    const docAnswer = toDocAnswer(answer, questionPath.attachedImages);
    const { feedbacks, currentFeedback } = questionPath[getActionTypeName(actionType)];
    const known = getImageNames([...feedbacks, currentFeedback].map((feedback) => feedback?.entryData));
    const isNew = [...getImageNames([answer])].some((name) => !known.has(name));
    const images = docAnswer && dispatch(takeDocImages({ ...docAnswer, isNew }));
    if (!images) return;
    await tryWaiting('uploadDocImage', async () => {
      await recorded;
      await dispatch(questionPathActions.uploadDocImage(images));
    });
  };
}

function toDocAnswer(answer: EntryData, pictures: readonly AttachedImage[]): DocAnswer | undefined {
  if (answer instanceof SetPictureData) {
    const { pictureIds, comment } = answer;
    const picture = pictures.find(({ attachment }) => pictureIds.includes(attachment.id));
    return picture && { type: FormFeatureType.Picture, sessionId: picture.docSessionId, comment };
  }
  if (answer instanceof DocumentData) {
    const { documentSessionId: sessionId, comment } = answer;
    return { type: FormFeatureType.DocumentScan, sessionId, comment };
  }
  return undefined;
}

function sendSignature(formAnswer: FormDataItem | undefined) {
  return async (dispatch: AppDispatch, getState: () => RootState): Promise<void> => {
    const { auth, questionPath } = getState();
    const { image } = questionPath.signatureImage;
    if (!image || !questionPath.uploadSignatureChanges) return;
    const { signaturePictureId, remarks } = formAnswer instanceof SignatureFormData ? formAnswer : {};
    dispatch(questionPathActions.setUploadStatus(true, true, false));
    await tryWaiting('upload of the signature', async () => {
      const db = await getDbHelper();
      const docType = db && (await getDocTypeNumber('Signature', db));
      const images = [{ imageType: ImageTypes.png, imageFile: image }];
      await sendDocImageForUpload(auth.vehicle?.id, signaturePictureId, remarks, images, docType);
    });
  };
}
