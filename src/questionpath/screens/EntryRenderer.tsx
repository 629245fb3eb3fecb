import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { type EntryData, InstructionType } from 'questionpath';
import { type ComponentType, useRef, useState } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { isSameAnswer } from '../answers/isSameAnswer';
import { SetDocumentEntryView } from '../entryviews/capture/SetDocumentEntryView';
import { SetPictureEntryView } from '../entryviews/capture/SetPictureEntryView';
import { ChoiceEntryView } from '../entryviews/choice/ChoiceEntryView';
import { TrailerSelectEntryView } from '../entryviews/choice/TrailerSelectEntryView';
import { DateTimeEntryView } from '../entryviews/datetime/DateTimeEntryView';
import { getOwnAnswer } from '../entryviews/givenAnswers';
import { InfoMessageEntryView } from '../entryviews/InfoMessageEntryView';
import { SetHyperlinkEntryView } from '../entryviews/links/SetHyperlinkEntryView';
import { SetShareEntryView } from '../entryviews/links/SetShareEntryView';
import { ScanNfcEntryView } from '../entryviews/nfc/ScanNfcEntryView';
import { SetPalletEntryView } from '../entryviews/pallets/SetPalletEntryView';
import { SetJobEntryView } from '../entryviews/planning/SetJobEntryView';
import { SetProductEntryView } from '../entryviews/planning/SetProductEntryView';
import { STCEntryView } from '../entryviews/planning/STCEntryView';
import { ProblemExtraInfoEntryView } from '../entryviews/problems/ProblemExtraInfoEntryView';
import { SetScanEntryView } from '../entryviews/productscan/SetScanEntryView';
import { SetSignatureEntryView } from '../entryviews/signature/SetSignatureEntryView';
import { TypedQuestionView } from '../entryviews/typed/AlphaNumericEntryView';
import { getQuestionKey } from '../state/getQuestionKey';
import { getActionTypeName } from '../state/QuestionPathState';
import type { AnswerCallback, AnswerViewProps, ChangeViewProps, EntryRendererProps } from '../workflowTypes';
import { useLatest } from './useLatest';

type Views<Props> = { readonly [Kind in InstructionType]?: ComponentType<Props> };

// The views differ in the name of their callback: `onChange` here, for new ones too, `onAnswer` in the second table.
// Each view is given only questions of the kinds that it is named for.
// biome-ignore lint/suspicious/noExplicitAny: see above
const changeViews: Views<any> = {
  [InstructionType.AlphaNumeric]: TypedQuestionView,
  [InstructionType.Numeric]: TypedQuestionView,
  [InstructionType.DateTime]: DateTimeEntryView,
  [InstructionType.Choice]: ChoiceEntryView,
  [InstructionType.ChoiceVar]: ChoiceEntryView,
  [InstructionType.TrailerSelect]: TrailerSelectEntryView,
  [InstructionType.SetProduct]: SetProductEntryView,
  [InstructionType.SetJob]: SetJobEntryView,
  [InstructionType.SetScan]: SetScanEntryView,
  [InstructionType.SetProblem]: ProblemExtraInfoEntryView,
  [InstructionType.SetExtraInfo]: ProblemExtraInfoEntryView,
  [InstructionType.SetShare]: SetShareEntryView,
  [InstructionType.SetSignature]: SetSignatureEntryView,
  [InstructionType.SetHyperlink]: SetHyperlinkEntryView,
  [InstructionType.STC]: STCEntryView,
} satisfies Views<never>;

// biome-ignore lint/suspicious/noExplicitAny: see above
const answerViews: Views<any> = {
  [InstructionType.InfoMessage]: InfoMessageEntryView,
  [InstructionType.SetPicture]: SetPictureEntryView,
  [InstructionType.SetDocPicture]: SetPictureEntryView,
  [InstructionType.SetDocument]: SetDocumentEntryView,
  [InstructionType.SetDocDocscan]: SetDocumentEntryView,
  [InstructionType.SetPallet]: SetPalletEntryView,
  [InstructionType.ScanNFC]: ScanNfcEntryView,
} satisfies Views<never>;

/** Shows the view of the question's kind, which starts anew with every question. */
export function EntryRenderer(props: EntryRendererProps) {
  const { question, feedbacks, currentFeedback } = props;
  return <QuestionView key={getQuestionKey(question, feedbacks, currentFeedback)} {...props} />;
}

function QuestionView({
  question,
  currentFeedback,
  lastAnswer: begun,
  style,
  actionType,
  onAnswer,
}: EntryRendererProps) {
  const { instructionType } = question;
  const [lastAnswer] = useState(() => {
    // The view of a message has nothing to restore.
    if (instructionType === InstructionType.InfoMessage) return undefined;
    return (getOwnAnswer(question, currentFeedback) as EntryData | undefined) ?? begun;
  });
  const store = useStore<RootState>();
  const isOpening = useRef(true);
  const report = useLatest<Parameters<AnswerCallback>, void>((answer, confirm) => {
    // A question that confirms itself would send the driver on at once when he goes back to correct it.
    const { isUserEditingQuestion } = store.getState().questionPath[getActionTypeName(actionType)];
    const isKept = isOpening.current && confirm === true && isUserEditingQuestion;
    isOpening.current = false;
    // His last answer stands until he changes something, however the view reads it.
    const isSame = answer && lastAnswer && isSameAnswer(answer, lastAnswer);
    onAnswer(isSame ? lastAnswer : answer, isKept ? false : confirm);
  });

  const inputs = { question, containerStyle: style, lastAnswer };
  const ChangeView: ComponentType<ChangeViewProps> | undefined = changeViews[instructionType];
  if (ChangeView) return <ChangeView {...inputs} actionType={actionType} onChange={report} />;
  const AnswerView: ComponentType<AnswerViewProps> | undefined = answerViews[instructionType];
  if (AnswerView) return <AnswerView {...inputs} onAnswer={report} />;
  return <UnsupportedQuestion instructionType={instructionType} />;
}

function UnsupportedQuestion({ instructionType }: { instructionType: InstructionType }) {
  const t = useTranslate();
  return (
    <Typography>
      {t('questionPath.details.UnsupportedEntry', 'This app cannot show questions of kind {{name}}', {
        name: String(instructionType),
      })}
    </Typography>
  );
}
