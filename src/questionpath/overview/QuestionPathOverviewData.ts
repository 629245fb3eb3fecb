import type { NfcScanType } from 'questionpath';

/** One answer as a row of the overview tells it. */
export class QuestionPathOverviewData {
  constructor(
    public titleText: string | undefined,
    public bodyText: string,
    public comment: string,
    public feedbackId: number,
    public showEditButton: boolean,
    public nfcScanType?: NfcScanType,
  ) {}
}
