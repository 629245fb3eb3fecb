import {
  allItems,
  type DocumentEntry,
  DocumentFormData,
  type DocumentScanForm,
  type PlanningLevelType,
  SetDocumentEntry,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { alertNotLoaded } from '@/core/utils/alerts';
import { getBase64EncodedFromUri } from '@/core/utils/getBase64EncodedFromUri';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { scanDocument } from '@/platform/capture/documentScanner';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { serverText } from '@/questionpath/serverText';
import type { ScannedPage, SelectedDocType } from '@/questionpath/state/QuestionPathState';
import type { SearchableItem } from '@/questionpath/workflowTypes';
import { type EntryForm, recordBegunAnswer, saveAtOnce } from '../useEntryForm';

/** A kind of document, as the driver picks it. */
export interface DocTypeItem extends Omit<SelectedDocType, 'key' | 'text'>, SearchableItem {
  key: number;
}

interface Source {
  id: number | undefined;
  textId: number | undefined;
  choiceIndex?: number;
  docTypeUniqueId?: number;
}

/** The kinds of documents that the question allows; only those that have a name. */
export async function getDocTypes(
  question: SetDocumentEntry | DocumentEntry,
  form: DocumentScanForm | undefined,
  planningLevel: PlanningLevelType | undefined,
): Promise<DocTypeItem[]> {
  const { singleItemId } = question;
  const sources =
    question instanceof SetDocumentEntry ? getTypesOfForm(form, planningLevel) : await getTypesAtWork();
  return sources.flatMap(({ id, textId = 0, ...numbers }, key) => {
    if (textId <= 0 || (singleItemId !== allItems && id !== singleItemId)) return [];
    return [{ key, ...numbers, textId, text: serverText(textId) ?? '' }];
  });
}

const getTypesOfForm = (form: DocumentScanForm | undefined, planningLevel: PlanningLevelType | undefined) =>
  (form?.getPlanningLevelDocTypeItems(planningLevel) ?? []).map(
    ({ id, textId, index }): Source => ({ id, textId, choiceIndex: index }),
  );

async function getTypesAtWork(): Promise<Source[]> {
  const db = await getDbHelper();
  const docTypes = (await db?.getDocTypesAtWork(true)) ?? [];
  return docTypes.map(({ docTypeUniqueId, textId }) => ({ id: docTypeUniqueId, textId, docTypeUniqueId }));
}

/** Documents of another question can have a type with the same number or the same name. */
export const isSameDocType = (offered: DocTypeItem, chosen: SelectedDocType | undefined): boolean =>
  offered.choiceIndex === chosen?.choiceIndex &&
  offered.docTypeUniqueId === chosen?.docTypeUniqueId &&
  offered.text === chosen?.text;

/** Adds the pages that the driver scans to the document. Nothing changes when he closes the scanner. */
export function scanPage(
  { form, sessionId }: EntryForm<DocumentScanForm>,
  title: string,
  docType: SelectedDocType | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    dispatch(questionPathActions.showDocumentType(false));
    try {
      const paths = await scanDocument(title);
      if (paths.length === 0) return;
      for (const path of paths) {
        const uri = path.startsWith('/') ? `file://${path}` : path;
        const base64 = await getBase64EncodedFromUri(uri);
        const page = { docSessionId: sessionId, base64, attachment: { uri }, docType };
        dispatch(questionPathActions.persistDocument(page));
        saveAtOnce();
      }
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'SetDocument | handleCapture ', error);
      alertNotLoaded();
      return;
    }
    const { currentAnswer } = getState().questionPath.forms;
    if (form && currentAnswer instanceof DocumentFormData && currentAnswer.documentUniqueId === sessionId) {
      await dispatch(recordBegunAnswer(form, currentAnswer));
    }
  };
}

/** The state has one list for the pages of all documents, and each removal shifts the later ones. */
export function removePages(pages: readonly ScannedPage[]): AppThunk {
  return (dispatch, getState) => {
    for (const page of pages) {
      const index = getState().questionPath.scannedPages.indexOf(page);
      if (index >= 0) dispatch(questionPathActions.deleteDocument(index));
    }
  };
}
