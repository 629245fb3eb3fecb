/*
 * Keeps answers to forms as groups of flat records and converts between these and form data. An
 * answer is validated and its option looked up; then `record` writes the fields and reports copies
 * of them. Pallets that already stand go through `updatePalletFormData` instead, which reports
 * first and writes afterwards. Readers rebuild form data by looking up records by field type. The
 * methods share `dataMap`, and `restore` clears it, so it has to run before new answers are
 * recorded.
 */
import type { Entry } from '../entries/Entry';
import { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import { PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';
import type { QuestionPathImpl } from '../values/QuestionPathImpl';
import type { DocumentScanForm } from './DocumentScanForm';
import type { ExtraInfoForm } from './ExtraInfoForm';
import { DocumentFormData } from './formdata/DocumentFormData';
import { ExtraInfoFormDataItem } from './formdata/ExtraInfoFormDataItem';
import { PictureFormData } from './formdata/PictureFormData';
import { ProblemFormDataItem } from './formdata/ProblemFormDataItem';
import { ProductScanData } from './formdata/ProductScanData';
import { NormalPalletFormDataItem, SpecialPalletFormDataItem } from './formdata/palletFormData';
import { SignatureFormData } from './formdata/SignatureFormData';
import type { PalletInfo } from './PalletInfo';
import type { PalletInfoForm } from './PalletInfoForm';
import type { PictureForm } from './PictureForm';
import type { ProblemForm } from './ProblemForm';
import type { ProductScanForm } from './ProductScanForm';
import type { FormDataItem, QuestionPathForm } from './QuestionPathForm';
import { FieldType, FormFeatureType } from './QuestionPathForm';
import type { QuestionPathFormFeedbackObserver } from './QuestionPathFormFeedback';
import { QuestionPathFormFeedback, QuestionPathFormFeedbackEntered } from './QuestionPathFormFeedback';
import type { SignatureForm } from './SignatureForm';

/**
 * The records of one answer in the order they were added. `record` makes at most one for each
 * field type.
 */
type Group = QuestionPathFormFeedback[];
/**
 * One field to be written. The entry is the one being answered and gives the record its entry id
 * and instruction type.
 */
type Field = [type: FieldType, entry: Entry, value: string | number | undefined];

/**
 * All that a removal needs of its source. The key has to equal the one under which the answer was
 * recorded, or nothing is found.
 */
interface Grouped {
  getGroupKey(): string;
}

/**
 * Fits a whole normal pallet item as well as one pallet of a special item, so both share the code
 * for amounts.
 */
interface PalletAmounts {
  amountLoaded?: number;
  amountUnloaded?: number;
}

/**
 * Records the driver's answers to the forms of one activity. The state store holds the same record objects; observers
 * get copies.
 */
export class QuestionPathFormFeedbackTracker {
  /** By planning item and kind of form, then by answer. */
  private readonly dataMap = new Map<string, Map<string, Group>>();
  /**
   * The last id given out. It is raised before use, so the first record gets 1.
   */
  private feedbackId = 0;
  private readonly observers: QuestionPathFormFeedbackObserver[] = [];

  constructor(readonly questionPath: QuestionPathImpl) {}

  /**
   * Rejects before anything is written if the input does not fit the form. A second answer with
   * the same planning item and group key changes the records of the first.
   */
  async addOrUpdateProblemDataAsync(form: ProblemForm, item: ProblemFormDataItem): Promise<void> {
    const planningContext = validateFormData(form, item);
    const { selectedProblemIndex: index, comment } = item;
    const problem = form.getProblem(index);
    if (!problem) {
      throw new Error(`The selected problem index is not part of the provided form: ${index}.`);
    }
    await this.record(form, item, planningContext, item.getGroupKey(), [
      [FieldType.RootEntry, form.problemChoice, index],
      [FieldType.Comment, problem.textField, comment],
    ]);
  }

  async addOrUpdateExtraInfoDataAsync(form: ExtraInfoForm, item: ExtraInfoFormDataItem): Promise<void> {
    const planningContext = validateFormData(form, item);
    const { selectedExtraInfoIndex: index, comment } = item;
    // The lookup serves two ends: an index the form does not know is refused, and the comment has
    // to point to the text field of this very option.
    const extraInfo = form.getExtraInfo(index);
    if (!extraInfo) {
      throw new Error(`The selected extra info index is not part of the provided form: ${index}.`);
    }
    await this.record(form, item, planningContext, item.getGroupKey(), [
      [FieldType.RootEntry, form.extraInfoChoice, index],
      [FieldType.Comment, extraInfo.textField, comment],
    ]);
  }

  async addOrUpdateNormalPalletDataAsync(
    form: PalletInfoForm,
    item: NormalPalletFormDataItem,
  ): Promise<void> {
    const planningContext = validateFormData(form, item);
    const palletInfo = getPalletInfo(form, item.selectedPalletInfoIndex);
    if (palletInfo.isSpecialPalletType) {
      throw new Error('The selected pallet info index is not a normal pallet.');
    }
    // For a new answer this is an empty group, which `record` then fills under the same key.
    const group = this.getGroup(planningContext, item.type, item.getGroupKey());
    // The item is passed twice, once for its time and run and once for its amounts. An answer that
    // was taken back goes on to `record`, because the update of amounts would leave the deleted
    // mark on the root record.
    if (isStanding(group)) return this.updatePalletFormData(group, item, item);
    await this.record(form, item, planningContext, item.getGroupKey(), [
      [FieldType.RootEntry, form.palletChoice, palletInfo.index],
      ...toAmountFields(palletInfo, item),
    ]);
  }

  /** Records the pallets one by one. Throws at the first without a description; the pallets before it stay recorded. */
  async addOrUpdateSpecialPalletDataAsync(
    form: PalletInfoForm,
    item: SpecialPalletFormDataItem,
  ): Promise<void> {
    const planningContext = validateFormData(form, item);
    const palletInfo = getPalletInfo(form, item.selectedPalletInfoIndex);
    if (!palletInfo.isSpecialPalletType) {
      throw new Error('The selected pallet info index is not a special pallet.');
    }
    for (const pallet of item.getPallets()) {
      // An empty text counts as missing too. On reading, the description is what tells a special
      // pallet from a normal one.
      if (!pallet.description) throw new Error('The description for a special pallet item is mandatory.');
      if (!palletInfo.descriptionField) {
        throw new Error('The selected pallet info index has no description field.');
      }
      // Each pallet has a group of its own, so two descriptions in one item can change and be
      // reported apart.
      const group = this.getGroup(planningContext, item.type, pallet.getGroupKey());
      if (isStanding(group)) {
        await this.updatePalletFormData(group, item, pallet);
        continue;
      }
      await this.record(form, item, planningContext, pallet.getGroupKey(), [
        [FieldType.RootEntry, form.palletChoice, palletInfo.index],
        [FieldType.Description, palletInfo.descriptionField, pallet.description],
        ...toAmountFields(palletInfo, pallet),
      ]);
    }
  }

  async addOrUpdateProductScanData(form: ProductScanForm, item: ProductScanData): Promise<void> {
    const planningContext = validateFormData(form, item);
    // `getProductScanFormData` reads only contexts of this level, so a scan recorded for another
    // could not be read back.
    if (planningContext.planningLevel !== PlanningLevelType.Product) {
      throw new Error('The planning type of the planning context for product scan data should be a product.');
    }
    const { productScanType, reason } = item;
    const productScan = form.getProductScan(productScanType);
    if (!productScan) {
      throw new Error(`The selected product scan type is not part of the provided form: ${productScanType}.`);
    }
    // The root keeps the index of the option, not the scan type; `getProductScanType` turns it
    // back on reading.
    const fields: Field[] = [[FieldType.RootEntry, form.scanStateEntry, productScan.index]];
    // A scan without a reason leaves an earlier reason as it is.
    if (reason) fields.push([FieldType.Comment, productScan.reasonField, reason]);
    await this.record(form, item, planningContext, item.getGroupKey(), fields);
  }

  /**
   * The key comes from the form and not from the item, so signing the same form again for a
   * planning item updates the first signature. The presence is stored as an option index: 0 for
   * true, otherwise 1.
   */
  async addOrUpdateSignatureData(form: SignatureForm, item: SignatureFormData): Promise<void> {
    const planningContext = validateFormData(form, item);
    // Readers find these records by their position.
    await this.record(form, item, planningContext, form.getGroupKey(), [
      [FieldType.RootEntry, form.signatureEntry, 'Signature'],
      [FieldType.CustomerName, form.customerNameInputField, item.customerName],
      [FieldType.CustomerEmail, form.customerEmailInputField, item.customerEmailAddress],
      [FieldType.Signature, form.signaturePictureField, item.signaturePictureId],
      [FieldType.CustomerPresent, form.customerPresentChoice, item.customerPresent ? 0 : 1],
      [FieldType.Comment, form.remarksInputField, item.remarks],
      [FieldType.Opinion, form.opinionChoice, item.opinionIndex],
    ]);
  }

  /**
   * The picture id is written as root data, but readers take it from the group key, so the key of
   * the item has to be that id. The same holds for documents.
   */
  async addOrUpdatePictureData(form: PictureForm, item: PictureFormData): Promise<void> {
    const planningContext = validateFormData(form, item);
    await this.record(form, item, planningContext, item.getGroupKey(), [
      [FieldType.RootEntry, form.documentSessionEntry, item.pictureUniqueId],
      [FieldType.Comment, form.commentField, item.comment],
    ]);
  }

  async addOrUpdateDocumentData(form: DocumentScanForm, item: DocumentFormData): Promise<void> {
    const planningContext = validateFormData(form, item);
    await this.record(form, item, planningContext, item.getGroupKey(), [
      [FieldType.RootEntry, form.documentSessionEntry, item.documentUniqueId],
      [FieldType.DocumentType, form.documentTypeChoice, item.documentTypeChoiceIndex],
      [FieldType.Comment, form.commentField, item.comment],
    ]);
  }

  /**
   * Only the key of the source is used, so a problem of the form serves as well as a data item.
   */
  removeProblemDataAsync(
    source: Grouped,
    planningContext: PlanningContextProxy,
    timestamp: number,
  ): Promise<void> {
    return this.remove(source, planningContext, FormFeatureType.Problem, timestamp);
  }

  removeExtraInfoDataAsync(
    source: Grouped,
    planningContext: PlanningContextProxy,
    timestamp: number,
  ): Promise<void> {
    return this.remove(source, planningContext, FormFeatureType.ExtraInfo, timestamp);
  }

  /** Takes back each answer for whose root record `isLeft` is true. */
  async removeAnswersAsync(
    isLeft: (root: QuestionPathFormFeedback) => boolean,
    timestamp: number,
  ): Promise<void> {
    // Collected before the first await, so answers added while observers are busy are not visited.
    const groups = [...this.dataMap.values()].flatMap((answers) => [...answers.values()]);
    for (const group of groups) {
      const root = getRecord(group, FieldType.RootEntry);
      // Passing over deleted answers avoids a second report of the same withdrawal. `isLeft` is
      // asked when an answer has its turn, after the earlier withdrawals were reported.
      if (root && !root.isDeleted && isLeft(root)) await this.removeGroup(group, timestamp);
    }
  }

  getProblemFormData(planningContext: PlanningContextProxy): ProblemFormDataItem[] {
    return this.getOptionAnswers(planningContext, FormFeatureType.Problem).map(
      ({ group, root, index }) =>
        new ProblemFormDataItem(
          root.formId,
          planningContext,
          root.feedbackTimestamp,
          index,
          getValue(group, FieldType.Comment),
        ),
    );
  }

  getExtraInfoFormData(planningContext: PlanningContextProxy): ExtraInfoFormDataItem[] {
    return this.getOptionAnswers(planningContext, FormFeatureType.ExtraInfo).map(
      ({ group, root, index }) =>
        new ExtraInfoFormDataItem(
          root.formId,
          planningContext,
          root.feedbackTimestamp,
          index,
          getValue(group, FieldType.Comment),
        ),
    );
  }

  getPalletInfoFormData(
    planningContext: PlanningContextProxy,
  ): (NormalPalletFormDataItem | SpecialPalletFormDataItem)[] {
    const items: (NormalPalletFormDataItem | SpecialPalletFormDataItem)[] = [];
    const answers = this.getOptionAnswers(planningContext, FormFeatureType.PalletInfo);
    // Special pallets are spread over several groups. Blue and red, both with option index 1,
    // become one item with two pallets, and that item keeps the time of the first group.
    for (const { group, root, index } of answers) {
      const description = getValue(group, FieldType.Description);
      // Normal pallets are recorded without a description, so its presence decides the class.
      const Item = description ? SpecialPalletFormDataItem : NormalPalletFormDataItem;
      let item = items.find((other) => other instanceof Item && other.selectedPalletInfoIndex === index);
      if (!item) {
        item = new Item(root.formId, planningContext, root.feedbackTimestamp, index);
        items.push(item);
      }
      const amounts = item instanceof SpecialPalletFormDataItem ? item.addSpecialPallet(description!) : item;
      // An amount that was never given stays undefined and does not turn into 0.
      amounts.amountLoaded = getNumber(group, FieldType.AmountLoaded);
      amounts.amountUnloaded = getNumber(group, FieldType.AmountUnloaded);
    }
    return items;
  }

  getProductScanFormData(
    planningContext: PlanningContextProxy,
    form: ProductScanForm,
  ): ProductScanData | undefined {
    if (planningContext.planningLevel !== PlanningLevelType.Product) return undefined;
    // Has to equal the group key that the scan data gave when it was recorded.
    const groupKey = String(planningContext.planningId);
    const group = this.getGroup(planningContext, FormFeatureType.ProductsScan, groupKey);
    const root = getRecord(group, FieldType.RootEntry);
    if (!root) return undefined;
    // A root value of '2' becomes index 2, for which the form gives the scan type.
    const type = form.getProductScanType(Number(root.entryData));
    const item = new ProductScanData(root.formId, planningContext, root.feedbackTimestamp, type);
    item.reason = getValue(group, FieldType.Comment);
    return item;
  }

  getProductScanFormDataArray(
    planningContexts: readonly PlanningContextProxy[],
    form: ProductScanForm,
  ): ProductScanData[] {
    // The result follows the order of the contexts; those without a scan drop out.
    return planningContexts
      .map((planningContext) => this.getProductScanFormData(planningContext, form))
      .filter((item) => item !== undefined);
  }

  getSignatureFormData(planningContext: PlanningContextProxy): SignatureFormData | undefined {
    // Only the first signature group is read. With no group, or an empty one, `first` is undefined
    // and so is the result.
    const [group] = this.getGroups(planningContext, FormFeatureType.Signature).values();
    const first = group?.[0];
    if (!first) return undefined;
    const item = new SignatureFormData(first.formId, planningContext, first.feedbackTimestamp);
    const customerPresent = getNumber(group, FieldType.CustomerPresent);
    item.customerName = getValue(group, FieldType.CustomerName);
    item.customerEmailAddress = getValue(group, FieldType.CustomerEmail);
    item.remarks = getValue(group, FieldType.Comment);
    // Writing stores 0 for present, so another number means absent. Without a value the item keeps
    // its own initial state.
    if (customerPresent !== undefined) item.customerPresent = customerPresent === 0;
    item.opinionIndex = getNumber(group, FieldType.Opinion);
    item.signaturePictureId = getValue(group, FieldType.Signature);
    return item;
  }

  getPictureFormData(planningContext: PlanningContextProxy): PictureFormData[] {
    const items: PictureFormData[] = [];
    // The map key doubles as the picture id. A group without a root record, possible after
    // restoring damaged data, is passed over.
    for (const [pictureId, group] of this.getGroups(planningContext, FormFeatureType.Picture)) {
      const root = getRecord(group, FieldType.RootEntry);
      if (!root) continue;
      const item = new PictureFormData(root.formId, planningContext, root.feedbackTimestamp, pictureId);
      item.comment = getValue(group, FieldType.Comment);
      items.push(item);
    }
    return items;
  }

  getDocumentFormData(planningContext: PlanningContextProxy): DocumentFormData[] {
    const items: DocumentFormData[] = [];
    for (const [documentId, group] of this.getGroups(planningContext, FormFeatureType.DocumentScan)) {
      const root = getRecord(group, FieldType.RootEntry);
      if (!root) continue;
      const item = new DocumentFormData(
        root.formId,
        planningContext,
        root.feedbackTimestamp,
        documentId,
        getNumber(group, FieldType.DocumentType),
      );
      item.comment = getValue(group, FieldType.Comment);
      items.push(item);
    }
    return items;
  }

  getFeedbackArray(): QuestionPathFormFeedback[] {
    // The array is new but the records are the tracker's own, so whoever holds it sees later
    // changes. They are listed by planning item and form and then by answer, not by feedback id.
    return [...this.dataMap.values()].flatMap((groups) => [...groups.values()].flat());
  }

  /** After a restart the records are plain objects. A record that names no planning item is left out. */
  restore(records: readonly QuestionPathFormFeedback[]): void {
    this.dataMap.clear();
    for (const fields of records.filter((record) => record?.planningContext)) {
      // Object.create gives the methods back without running the constructor, and the copied
      // fields keep the saved ids, the deleted mark and `askedBy`.
      const record: QuestionPathFormFeedback = Object.assign(
        Object.create(QuestionPathFormFeedback.prototype),
        fields,
      );
      this.getGroup(record.planningContext, record.featureType, record.groupKey).push(record);
      // Counting goes on after the highest id, whatever the order of the records: after 38 comes
      // 39, and no restored id is given out again.
      this.feedbackId = Math.max(this.feedbackId, record.feedbackId);
    }
  }

  registerObserver(observer: QuestionPathFormFeedbackObserver): void {
    // Duplicates are not checked: an observer registered twice is called twice, and
    // `removeObserver` takes away one registration at a time.
    this.observers.push(observer);
  }

  removeObserver(observer: QuestionPathFormFeedbackObserver): void {
    const index = this.observers.indexOf(observer);
    // An unknown observer has index -1, and `splice(-1, 1)` would remove the last one in the list.
    if (index >= 0) this.observers.splice(index, 1);
  }

  async notifyObserversAsync(notification: QuestionPathFormFeedbackEntered): Promise<void> {
    // Calls observers one at a time in order of registration. A failure ends the loop and reaches
    // the caller, so later observers hear nothing. The copied list keeps the loop steady if an
    // observer is added or removed meanwhile.
    for (const observer of [...this.observers]) await observer.receiveNotificationAsync(notification);
  }

  /**
   * Updates the records of the answer, creates the missing ones and reports them all. No record is missing when the
   * first observer is called.
   */
  private async record(
    form: QuestionPathForm,
    item: FormDataItem,
    planningContext: PlanningContextProxy,
    groupKey: string,
    fields: Field[],
  ): Promise<void> {
    // Nothing is awaited from here until the observers are called, so two answers given at the
    // same time share their records instead of making double ones.
    const group = this.getGroup(planningContext, item.type, groupKey);
    // Put before the fields of each answer, which makes it the first record of a new group.
    const opening: Field = [FieldType.Stc, form.stc, ShowTableContentsEntry.PlyxEntryValue];
    const records = [opening, ...fields].map(([fieldType, entry, value]) => {
      const known = getRecord(group, fieldType);
      if (known) {
        // The entry can differ from last time: a scan that moves to another option keeps its
        // comment record but points it to another reason field.
        known.entryId = entry.id;
        known.askedBy = item.askedBy;
        known.update(item.timestamp, value);
        return known;
      }
      this.feedbackId += 1;
      const created = QuestionPathFormFeedback.create(
        form.formId,
        groupKey,
        item.type,
        fieldType,
        this.feedbackId,
        item.timestamp,
        entry.id,
        entry.instructionType,
        value,
        planningContext,
      );
      created.askedBy = item.askedBy;
      // Added before the report, so the record stays in the state even if an observer fails.
      group.push(created);
      return created;
    });
    // Holds only the fields that were passed. A scan without a reason is reported with two
    // records, even if the group has a third.
    await this.notifyObserversAsync(new QuestionPathFormFeedbackEntered(records));
  }

  /**
   * Reports only amounts that are given and have changed. The state shares the records and can be saved at any moment,
   * so a new amount is written into it only after its report: a killed app that had saved the amount alone would never
   * report it.
   */
  private async updatePalletFormData(
    group: Group,
    { timestamp, askedBy }: FormDataItem,
    { amountLoaded, amountUnloaded }: PalletAmounts,
  ): Promise<void> {
    // The copies keep the order of the group, which lets them be written back by index.
    const changed = group.map((record) => record.clone());
    const setAmount = (fieldType: FieldType, amount: number | undefined): boolean => {
      const record = getRecord(changed, fieldType);
      // Amounts are compared as they are stored: 4 equals '4', while 0 differs from a missing
      // value and counts as a change. A missing record is not created here.
      if (!record || amount === undefined || String(amount) === record.entryData) return false;
      record.update(timestamp, amount);
      return true;
    };
    // Both calls have to run; joined with `||`, a change of the loaded amount would skip the
    // unloaded one.
    const changes = [
      setAmount(FieldType.AmountLoaded, amountLoaded),
      setAmount(FieldType.AmountUnloaded, amountUnloaded),
    ];
    if (!changes.includes(true)) return;
    // All records of the pallet get the new time and run, so that observers receive a whole answer
    // and not a single amount.
    for (const record of changed) {
      record.updateTimestamp(timestamp);
      record.askedBy = askedBy;
    }
    await this.notifyObserversAsync(new QuestionPathFormFeedbackEntered(changed));
    // The fields go into the old objects, since replacing these would cut the link with the state.
    // If an observer fails this line is not reached: the old amounts stay, and the same new amount
    // counts as a change again.
    for (const [index, record] of group.entries()) Object.assign(record, changed[index]);
  }

  private async remove(
    source: Grouped,
    planningContext: PlanningContextProxy,
    featureType: FormFeatureType,
    timestamp: number,
  ): Promise<void> {
    const group = this.getGroup(planningContext, featureType, source.getGroupKey());
    // An answer that was never given has an empty group, and its removal is not reported.
    if (group.length > 0) await this.removeGroup(group, timestamp);
  }

  private async removeGroup(group: Group, timestamp: number): Promise<void> {
    // The records stay in the group with their mark, so a later answer takes them up again under
    // the same ids. Unlike a new pallet amount, the withdrawal is written before its report.
    for (const record of group) record.delete(timestamp);
    await this.notifyObserversAsync(new QuestionPathFormFeedbackEntered(group));
  }

  private getGroups(planningContext: PlanningContextProxy, featureType: FormFeatureType): Map<string, Group> {
    const dataKey = createDataKey(planningContext, featureType);
    // A new map is stored at once because callers add to what they get. Reading an unknown
    // planning item therefore creates an empty map as well, which adds nothing to the list of
    // records.
    const groups = this.dataMap.get(dataKey) ?? new Map<string, Group>();
    this.dataMap.set(dataKey, groups);
    return groups;
  }

  private getGroup(
    planningContext: PlanningContextProxy,
    featureType: FormFeatureType,
    groupKey: string,
  ): Group {
    const groups = this.getGroups(planningContext, featureType);
    const group = groups.get(groupKey) ?? [];
    groups.set(groupKey, group);
    return group;
  }

  /** The answers that have not been taken back, each with the index of its option. */
  private getOptionAnswers(planningContext: PlanningContextProxy, featureType: FormFeatureType) {
    return [...this.getGroups(planningContext, featureType).values()].flatMap((group) => {
      const root = getRecord(group, FieldType.RootEntry);
      // A root without data has no index; `Number(undefined)` would give NaN.
      if (!root || root.isDeleted || root.entryData === undefined) return [];
      return [{ group, root, index: Number(root.entryData) }];
    });
  }
}

/** One key for each planning item and kind of form. */
const createDataKey = ({ planningLevel, planningId }: PlanningContextProxy, featureType: FormFeatureType) =>
  `${planningLevel}_${planningId}_${featureType}`.toLowerCase();

function validateFormData(
  form: QuestionPathForm | undefined,
  item: FormDataItem | undefined,
): PlanningContextProxy {
  // The order matters, as each check reads what the one before it has made sure of. The context is
  // returned so that callers get it without undefined.
  if (!form) throw new Error('Invalid form.');
  if (!item) throw new Error('Invalid data.');
  if (!item.planningContext) throw new Error('Invalid planning context.');
  // Keeps data made for one form from being recorded against the entries of another.
  if (item.formId !== form.formId) {
    throw new Error(
      `The form id of the data (${item.formId}) doesn't match the specified form (${form.formId}).`,
    );
  }
  return item.planningContext;
}

function getPalletInfo(form: PalletInfoForm, index: number): PalletInfo {
  const palletInfo = form.getPalletInfo(index);
  if (palletInfo) return palletInfo;
  throw new Error(`The selected pallet info index is not part of the provided form: ${index}.`);
}

/**
 * An undefined amount still gives a field. Both amount records then exist from the start, which
 * `updatePalletFormData` needs, as it changes records but adds none.
 */
const toAmountFields = (
  { amountLoadedField, amountUnloadedField }: PalletInfo,
  { amountLoaded, amountUnloaded }: PalletAmounts,
): Field[] => [
  [FieldType.AmountLoaded, amountLoadedField, amountLoaded],
  [FieldType.AmountUnloaded, amountUnloadedField, amountUnloaded],
];

const getRecord = (group: Group | undefined, fieldType: FieldType) =>
  group?.find((record) => record.fieldType === fieldType);

/**
 * An empty group is not standing either: its root is undefined, which does not equal false.
 */
const isStanding = (group: Group): boolean => getRecord(group, FieldType.RootEntry)?.isDeleted === false;

const getValue = (group: Group | undefined, fieldType: FieldType) => getRecord(group, fieldType)?.entryData;

/**
 * Keeps a missing value apart from zero: undefined stays undefined, while '0' gives 0.
 */
function getNumber(group: Group | undefined, fieldType: FieldType): number | undefined {
  const value = getValue(group, fieldType);
  return value === undefined ? undefined : Number(value);
}
