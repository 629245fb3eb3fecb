import { type DocumentEntry, type PlanningLevelType, SetDocumentEntry } from 'questionpath';
import { getDbHelper } from '../../../instructionset/store/getDbHelper';
import type { DocumentScanForm } from '../../forms/DocumentScanForm';
import { serverText } from '../../serverText';
import type { DocTypeItem } from './DocTypeItem';

interface Source {
  id: number | undefined;
  textId: number | undefined;
  choiceIndex?: number;
  docTypeUniqueId?: number;
}

/** -1 leaves the kind of document to the driver. */
export const allItems = -1;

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
