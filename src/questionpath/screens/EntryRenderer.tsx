import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { InstructionType } from 'questionpath';
import type { ComponentType } from 'react';
import { SetDocumentEntryView } from '../entryviews/capture/SetDocumentEntryView';
import { SetPictureEntryView } from '../entryviews/capture/SetPictureEntryView';
import { ChoiceEntryView } from '../entryviews/choice/ChoiceEntryView';
import { TrailerSelectEntryView } from '../entryviews/choice/TrailerSelectEntryView';
import { DateTimeEntryView } from '../entryviews/datetime/DateTimeEntryView';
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
import type { AnswerViewProps, ChangeViewProps, EntryRendererProps } from '../workflowTypes';

type Views<Props> = { readonly [Kind in InstructionType]?: ComponentType<Props> };
type WithActionType<Props> = Props & Pick<EntryRendererProps, 'actionType'>;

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
export function EntryRenderer({
  question,
  currentFeedback,
  feedbacks,
  lastAnswer,
  style,
  actionType,
  onAnswer,
}: EntryRendererProps) {
  const { instructionType } = question;
  const key = getQuestionKey(question, feedbacks, currentFeedback);
  const inputs = {
    question,
    containerStyle: style,
    // The view of a message has nothing to restore.
    ...(instructionType !== InstructionType.InfoMessage && {
      feedback: currentFeedback,
      feedbackId: feedbacks?.length ?? 0,
      lastAnswer,
    }),
  };
  const ChangeView: ComponentType<WithActionType<ChangeViewProps>> | undefined = changeViews[instructionType];
  if (ChangeView) return <ChangeView key={key} {...inputs} actionType={actionType} onChange={onAnswer} />;
  const AnswerView: ComponentType<AnswerViewProps> | undefined = answerViews[instructionType];
  if (AnswerView) return <AnswerView key={key} {...inputs} onAnswer={onAnswer} />;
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
