import {
  Action,
  ActionType,
  type ChoiceDetailBase,
  type Entry,
  EntryFactory,
  type InstructionReference,
  InstructionType,
  QuestionPathType,
  ShowTableContentsEntry,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { parseXml } from '@/core/xml/parseXml';
import type { XmlElement } from '@/core/xml/XmlElement';
import { validLanguage } from '../store/languageTable';
import type { QuestionPathDAL } from '../store/QuestionPathDAL';
import {
  AlternateActionLinkPlannedAction,
  DocTypeAtWork,
  InstructionSetInfo,
  QuestionPathReferences,
  Text,
} from '../store/storedRecords';
import { EntryBuilder } from '../xml/EntryBuilder';
import { InstructionSetXmlParserHelper } from '../xml/InstructionSetXmlParserHelper';
import { instructionSetXmlTags as tags } from '../xml/instructionSetXmlTags';
import { NodeIterator, tagOf } from '../xml/NodeIterator';
import { XmlParserBase } from '../xml/XmlParserBase';
import { ChoiceDetailCollector } from './ChoiceDetailCollector';
import { InstructionsetUploadStatus } from './instructionsetSender';

export type OnStatus = (status: InstructionsetUploadStatus) => void;

/** The values of one action as the document gives them. */
export interface ActionValues {
  actionType: ActionType;
  questionPathId: number;
  id: number;
  textId: number;
  actionGroupId: number;
  linkedPlyxRegistrationId: number;
  disableInfo: number;
  placeActionId: number;
  pauseTrip: number;
  confirmation: boolean;
  closeQpWhenDriving: boolean;
  plyxPlaceActionIds: number[];
  fixedActionId: number;
  planningModule: string;
}

const { getBoolean, getInteger, getString, getLongAttributeId } = XmlParserBase;

/** Reads one instruction set and stores it as a whole. Each set needs a new reader. */
export abstract class InstructionSetReader extends XmlParserBase {
  protected readonly TAG = 'InstructionSetXmlParser | ';
  instructionSetInfo?: InstructionSetInfo;
  readonly texts: Text[] = [];
  readonly actionList: Action[] = [];
  readonly alternateActionsLinkedToPlannedList: AlternateActionLinkPlannedAction[] = [];
  readonly linkedRegistrationQuestionPaths: number[] = [];
  readonly questionPaths: QuestionPathReferences[] = [];
  readonly dovraQuestionPaths = new Map<number, QuestionPathReferences>();
  readonly plyxQuestionPaths = new Map<number, QuestionPathReferences>();
  readonly plyxRegQuestionPaths = new Map<number, QuestionPathReferences>();
  readonly entries = new Map<number, Entry>();
  readonly choiceDetailList: ChoiceDetailBase[] = [];
  readonly docTypesAtWorkList: DocTypeAtWork[] = [];
  /** The id of the action that pauses the trip, and its type; 0 for none. */
  pauseTripType = 0;
  pauseTripActionId = 0;
  private readonly entryBuilder = new EntryBuilder();

  constructor(protected readonly db: QuestionPathDAL) {
    super();
  }

  /**
   * False when `xml` is no XML document. Rejects when the set is invalid or cannot be stored. The old set then stays.
   */
  protected async readAndStore(xml: string, onStatus?: OnStatus, beforeStore?: () => void): Promise<boolean> {
    onStatus?.(InstructionsetUploadStatus.parsing);
    const storedInfo = await this.db.getCurrentVersion();
    if (!this.readDocument(xml, storedInfo)) return false;
    beforeStore?.();
    await this.db.inTransaction((store) => this.store(store));
    onStatus?.(InstructionsetUploadStatus.updateDone);
    this.logInfo('instruction set parsing finished.');
    return true;
  }

  /** A function of its own, so that the memory of the document can be freed before the set is stored. */
  private readDocument(xml: string, storedInfo: InstructionSetInfo): boolean {
    const root = this.convertDataToXmlDocument(xml);
    if (!root) {
      this.logInfo('Failed to create XML doc');
      return false;
    }
    this.logInfo('XML doc is created');
    this.parseAll(root, storedInfo);
    if (!this.instructionSetInfo) throw new Error('The instruction set has no header');
    return true;
  }

  private convertDataToXmlDocument(xml: string): XmlElement | undefined {
    try {
      return parseXml(xml);
    } catch (error) {
      this.logError('Fatal Error: ', error);
      return undefined;
    }
  }

  private parseAll(root: XmlElement, storedInfo: InstructionSetInfo): void {
    for (const section of new NodeIterator(root)) {
      switch (tagOf(section)) {
        case tags.XML_INFO:
          this.instructionSetInfo = this.parseInstructionSetInfo(section, storedInfo);
          break;
        case tags.XML_LANGUAGES:
          this.parseTranslations(section);
          break;
        case tags.XML_MENUS:
          this.parseActions(section);
          break;
        case tags.XML_QUESTION_PATHS:
          this.parseQuestionPaths(section);
          break;
        case tags.XML_ENTRIES:
          this.parseEntries(section);
          break;
        case tags.XML_DOCTYPES_ATWORK:
          this.parseDocTypesAtWork(section, true);
          break;
        case tags.XML_INACTIVE_DOCTYPES_ATWORK:
          this.parseDocTypesAtWork(section, false);
          break;
      }
    }
    // After all entries have been read: an entry can occur twice, and the later one counts.
    const collector = new ChoiceDetailCollector(this.choiceDetailList);
    for (const entry of this.entries.values()) entry.accept(collector);
  }

  private parseInstructionSetInfo(section: XmlElement, storedInfo: InstructionSetInfo): InstructionSetInfo {
    const info = new InstructionSetInfo(0, '', '');
    for (const child of new NodeIterator(section)) {
      const tag = tagOf(child);
      if (tag === tags.XML_VERSION) info.version = getInteger(child, info.version);
      else if (tag === tags.XML_COMPANY) info.company = getString(child);
      else if (tag === tags.XML_FRAMEWORK) info.framework = getString(child);
    }
    const { version, company, framework } = info;
    const isNew =
      version !== storedInfo.version || company !== storedInfo.company || framework !== storedInfo.framework;
    this.logInfo(`version: ${version}, company: ${company}, framework: ${framework}, is new: ${isNew}`);
    return info;
  }

  // Texts

  private parseTranslations(section: XmlElement): void {
    for (const language of new NodeIterator(section)) {
      const code = language.attributes[0];
      if (!code) throw new Error(`The language "${language.nodeName}" has no code`);
      const languageId = validLanguage(code.value);
      if (languageId !== -1) this.parseTexts(language, languageId);
    }
  }

  /** Text ids rise within a language. A text with a lower or equal id is a duplicate and left out. */
  private parseTexts(language: XmlElement, languageId: number): void {
    const versionId = this.versionOfSection();
    let lastId = 0;
    for (const element of new NodeIterator(language)) {
      const textId = getLongAttributeId(element);
      const text = getString(element);
      if (textId > lastId) {
        this.texts.push(new Text(textId, languageId, text, versionId));
        lastId = textId;
      } else {
        this.logError(`languageId: ${languageId}, textId: ${textId}, text: ${text} - DUPLICATE!`);
      }
    }
  }

  // Actions

  private parseActions(section: XmlElement): void {
    this.logInfo('start parseActions');
    const versionId = this.versionOfSection();
    let isPauseTripFound = false;
    for (const element of new NodeIterator(section)) {
      const values = this.parseActionValues(element);
      // Without a text the driver could not recognise the action.
      if (!values.textId && !values.fixedActionId) {
        this.logError(`action ${values.id} has no text - LEFT OUT!`);
        continue;
      }
      if (!isPauseTripFound) isPauseTripFound = this.hasPauseTripBeenFound(values);
      for (const plannedId of values.plyxPlaceActionIds) {
        this.alternateActionsLinkedToPlannedList.push(
          new AlternateActionLinkPlannedAction(values.id, plannedId, versionId),
        );
      }
      this.actionList.push(this.createAction(values));
    }
    this.logInfo('end parseActions');
  }

  private parseActionValues(element: XmlElement): ActionValues {
    const values: ActionValues = {
      actionType: ActionType.Activity,
      questionPathId: 0,
      id: 0,
      textId: 0,
      actionGroupId: 0,
      linkedPlyxRegistrationId: 0,
      disableInfo: 0,
      placeActionId: 0,
      pauseTrip: 0,
      confirmation: true,
      closeQpWhenDriving: false,
      plyxPlaceActionIds: [],
      fixedActionId: 0,
      planningModule: '0',
    };
    for (const child of new NodeIterator(element)) {
      switch (tagOf(child)) {
        case tags.XML_INSTRUCTION:
          values.actionType = getInteger(child, values.actionType);
          break;
        case tags.XML_ID:
          values.questionPathId = getInteger(child, values.questionPathId);
          break;
        case tags.XML_ACTIONID:
          values.id = getInteger(child, values.id);
          break;
        case tags.XML_TEXTID:
          values.textId = getInteger(child, values.textId);
          break;
        case tags.XML_ACTIONGROUPID:
          values.actionGroupId = getInteger(child, values.actionGroupId);
          break;
        case tags.XML_LINKEDPLYXREGISTRATION:
          values.linkedPlyxRegistrationId = getInteger(child, values.linkedPlyxRegistrationId);
          this.linkedRegistrationQuestionPaths.push(values.linkedPlyxRegistrationId);
          break;
        case tags.XML_DISABLEINFO:
          values.disableInfo = getInteger(child, values.disableInfo);
          break;
        case tags.XML_PLACEACTIONID:
          values.placeActionId = getInteger(child, values.placeActionId);
          break;
        case tags.XML_PAUSETRIP:
          values.pauseTrip = getInteger(child, values.pauseTrip);
          break;
        case tags.XML_CONFIRMATION:
          values.confirmation = getBoolean(child);
          break;
        case tags.XML_CLOSE_QP_WHEN_DRIVING:
          values.closeQpWhenDriving = getBoolean(child);
          break;
        case tags.XML_PLYX_PLACE_ACTION_ID: {
          const id = getInteger(child, undefined);
          if (id !== undefined) values.plyxPlaceActionIds.push(id);
          break;
        }
        case tags.XML_FIXED_ACTION_ID:
          values.fixedActionId = getInteger(child, values.fixedActionId);
          break;
        case tags.XML_PLANNINGMODULE:
          values.planningModule = getString(child);
          break;
      }
    }
    return values;
  }

  private hasPauseTripBeenFound({ pauseTrip, id }: ActionValues): boolean {
    if (!(pauseTrip > 0)) return false;
    this.pauseTripType = pauseTrip;
    this.pauseTripActionId = id;
    this.logDebug('This IS supports pause Trip, value: ', pauseTrip, ', for action id: ', id);
    return true;
  }

  protected createAction(values: ActionValues): Action {
    return new Action(values.id, ...this.valuesAfterId(values));
  }

  protected valuesAfterId(values: ActionValues) {
    return [
      values.actionGroupId,
      values.actionType,
      values.textId,
      values.questionPathId,
      values.placeActionId,
      values.linkedPlyxRegistrationId,
      values.disableInfo,
      values.confirmation,
      values.closeQpWhenDriving,
      values.plyxPlaceActionIds.at(-1) ?? 0,
      values.fixedActionId,
      values.planningModule,
    ] as const;
  }

  // Question paths and entries

  private parseQuestionPaths(section: XmlElement): void {
    this.logInfo('start parseQuestionPaths');
    const versionId = this.versionOfSection();
    for (const element of new NodeIterator(section)) {
      const path = new QuestionPathReferences(
        getLongAttributeId(element),
        this.getQuestionPathType(element),
        this.parseQuestionPathReferences(element),
        versionId,
        this.questionPathIdRef,
      );
      this.questionPaths.push(path);
      if (path.type === QuestionPathType.DovraQuestionPath) this.dovraQuestionPaths.set(path.id, path);
      if (path.type !== QuestionPathType.PlyxLandingPage) continue;
      const isOfRegistration = this.linkedRegistrationQuestionPaths.includes(path.id);
      (isOfRegistration ? this.plyxRegQuestionPaths : this.plyxQuestionPaths).set(path.id, path);
    }
    this.logInfo('end parseQuestionPaths');
  }

  private getQuestionPathType(element: XmlElement): QuestionPathType | undefined {
    switch (tagOf(element)) {
      case tags.XML_QUESTIONPATH_TYPE_DOVRA:
        return QuestionPathType.DovraQuestionPath;
      // The names of the back office are one generation behind ours.
      case tags.XML_QUESTIONPATH_TYPE_PLYX:
        return QuestionPathType.PlyxLandingPage;
      case tags.XML_QUESTIONPATH_TYPE_KR_PLYX:
        return QuestionPathType.PlyxQuestionPath;
      default:
        return undefined;
    }
  }

  private parseQuestionPathReferences(path: XmlElement): InstructionReference[] {
    const references: InstructionReference[] = [];
    const elements = new NodeIterator(path);
    for (const element of elements) {
      const reference = InstructionSetXmlParserHelper.parseInstructionReference(element, elements.index);
      if (reference) references.push(reference);
    }
    return references;
  }

  private parseEntries(section: XmlElement): void {
    for (const element of new NodeIterator(section)) {
      const id = getLongAttributeId(element);
      const type = this.getInstructionType(element);
      if (type === undefined) continue;
      const entry = EntryFactory.createEntry(type, id);
      if (!entry) {
        this.logDebug('Could not create an entry instance for instruction type: ', type);
        continue;
      }
      this.entryBuilder.buildEntry(entry, element);
      this.entries.set(id, entry);
    }
  }

  private getInstructionType(entry: XmlElement): InstructionType | undefined {
    for (const child of new NodeIterator(entry)) {
      if (XmlParserBase.nameEquals(child, tags.XML_INSTRUCTION)) return getInteger(child);
    }
    return undefined;
  }

  // Document types

  private parseDocTypesAtWork(section: XmlElement, isActive: boolean): void {
    this.logInfo('start parseDocTypesAtWork, isActive=', isActive);
    const versionId = this.versionOfSection();
    for (const element of new NodeIterator(section)) {
      if (element.childNodes.length > 0) this.parseDocTypeAtWorkNode(element, isActive, versionId);
    }
    this.logInfo('end parseDocTypesAtWork, isActive=', isActive);
  }

  private parseDocTypeAtWorkNode(element: XmlElement, isActive: boolean, versionId?: number): void {
    const docType = new DocTypeAtWork(0, 0, isActive, versionId);
    for (const child of new NodeIterator(element)) {
      const tag = tagOf(child);
      if (tag === tags.XML_DOCTYPE_UNIQUE_ID)
        docType.docTypeUniqueId = getInteger(child, docType.docTypeUniqueId);
      else if (tag === tags.XML_TEXTID) docType.textId = getInteger(child, docType.textId);
    }
    this.docTypesAtWorkList.push(docType);
  }

  // Storing

  private async store(store: QuestionPathDAL): Promise<void> {
    const info = this.instructionSetInfo!;
    const versionId = this.versionOfSection();
    await this.step('preparing for new instruction set version', () => store.prepareNewVersion(info));
    await this.step('storing texts', () => store.insertTexts(this.texts));
    await this.step('fillInActionPropertiesAndStoreContextFeatures', () => this.fillInActionProperties());
    await this.step('storing actions.', () => store.insertActions(this.actionList));
    await this.step('storing alternate actions', () =>
      store.insertAlternateActionsLinkedPlannedAction(this.alternateActionsLinkedToPlannedList),
    );
    if (this.pauseTripActionId) this.logInfo('storing pause trip type + actionId');
    await this.step('storing references', () => store.storeEntries([...this.entries.values()], versionId));
    await this.step('storing choice details', () =>
      store.storeChoiceDetails(this.choiceDetailList, versionId),
    );
    // When two paths of the same kind have the same id, the later one counts.
    const paths = new Map(this.questionPaths.map((path) => [`${path.type} ${path.id}`, path]));
    await this.step('storing question paths', () => store.storeQuestionPaths([...paths.values()]));
    await this.step('storing doctypes atwork', () => store.storeDocTypesAtWork(this.docTypesAtWorkList));
  }

  private async step(name: string, work: () => unknown): Promise<void> {
    this.logInfo(`start ${name}`);
    await work();
    this.logInfo(`end ${name.replace(/\.$/, '')}`);
  }

  /** Adds the properties of actions that depend on the question paths. */
  private fillInActionProperties(): void {
    const actions = new Map(this.actionList.map((action) => [action.questionPathId, action]));
    for (const path of this.plyxQuestionPaths.values()) {
      const action = actions.get(path.id);
      if (action && this.stcEntryOfValidPlyxQP(path))
        action.questionPathType = QuestionPathType.PlyxLandingPage;
    }
    for (const action of this.actionList) action.planningEntryCount = this.isAnLTCPresentingQP(action);
  }

  /** The entry that opens a landing page: the first of the path, if it has a path to go on with. */
  private stcEntryOfValidPlyxQP(path: QuestionPathReferences): ShowTableContentsEntry | undefined {
    const [first] = path.references;
    if (first?.type !== InstructionType.STC) return undefined;
    const entry = this.entries.get(first.id);
    return entry instanceof ShowTableContentsEntry && (entry.onSelect?.id ?? 0) > 0 ? entry : undefined;
  }

  /** The number of entries in the action's path that load or show planning items. */
  private isAnLTCPresentingQP(action: Action): number {
    const references = this.dovraQuestionPaths.get(action.questionPathId)?.references ?? [];
    return references.filter(({ type }) => type === InstructionType.LTC || type === InstructionType.STC)
      .length;
  }

  /** The version of the instruction set, as its rows on the fleet platform have it. The older platform has none. */
  protected versionOfSection(): number | undefined {
    return undefined;
  }

  /** The question path of the workflow that the set belongs to. */
  protected questionPathIdRef?: number;

  protected logInfo(...parts: unknown[]): void {
    logger.info(LogFeatures.QUESTIONPATH, this.TAG, ...parts);
  }

  protected logDebug(...parts: unknown[]): void {
    logger.debug(LogFeatures.QUESTIONPATH, this.TAG, ...parts);
  }

  protected logError(...parts: unknown[]): void {
    logger.error(LogFeatures.QUESTIONPATH, this.TAG, ...parts);
  }
}
