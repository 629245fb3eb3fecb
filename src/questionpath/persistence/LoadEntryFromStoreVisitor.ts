import {
  BufferReference,
  type Choice,
  type ChoiceBase,
  ChoiceDetail,
  type Entry,
  InstructionReference,
  Mask,
  NextQuestionPathAction,
  type ScanStateEntry,
  type ShowTableContentsEntry,
  StcOther,
  type VariableChoice,
  VariableChoiceDetail,
} from 'questionpath';
import { AlikeEntryVisitor } from '@/instructionset/codec/AlikeEntryVisitor';
import type { RawEntry } from './RawEntryDataFactory';

const toBuffer = ({ index, type }: BufferReference) => new BufferReference(index, type);
const toInstruction = ({ type, id, index }: InstructionReference) =>
  new InstructionReference(type, id, index);
const toMask = ({ textId, regex }: Mask) => new Mask(textId, regex);
const toNextAction = ({ actionId, actionType }: NextQuestionPathAction) =>
  new NextQuestionPathAction(actionId, actionType);

/** Turns the stored fields of entries into their classes. A field name means the same in every kind of entry. */
const members: Record<string, (stored: never) => object> = {
  storage: toBuffer,
  displayFromStorage: toBuffer,
  displayFromStorageLoad: toBuffer,
  displayFromStorageUnload: toBuffer,
  displayFromStorageString: toBuffer,
  sourceBuffer: toBuffer,
  destinationBuffer: toBuffer,
  compareBuffer: toBuffer,
  firstOperandBuffer: toBuffer,
  secondOperandBuffer: toBuffer,
  resultCountStore: toBuffer,
  storeScanCount: toBuffer,
  storeScans: toBuffer,
  buffer: toBuffer,
  instructionReference: toInstruction,
  trueInstruction: toInstruction,
  falseInstruction: toInstruction,
  onSelect: toInstruction,
  onDescription: toInstruction,
  onOther: toInstruction,
  mask: toMask,
  nextAction: toNextAction,
};

/** Fills a new entry of the right class with the stored fields. */
export class LoadEntryFromStoreVisitor extends AlikeEntryVisitor {
  constructor(private readonly rawEntry: RawEntry) {
    super();
  }

  override visitEntry(entry: Entry): void {
    copyFields(this.rawEntry, entry);
  }

  override visitChoice(entry: Choice): void {
    this.visitOptions(entry, ChoiceDetail);
  }

  override visitScanStateEntry(entry: ScanStateEntry): void {
    this.visitOptions(entry, ChoiceDetail);
  }

  override visitVariableChoice(entry: VariableChoice): void {
    this.visitOptions(entry, VariableChoiceDetail);
  }

  override visitShowTableContentsEntry(entry: ShowTableContentsEntry): void {
    const { onOther, ...fields } = this.rawEntry;
    copyFields(fields, entry);
    if (!onOther) return;
    const { textId, mask, otherReference } = onOther as StcOther;
    entry.onOther = new StcOther(
      textId,
      mask && toMask(mask),
      otherReference && toInstruction(otherReference),
    );
  }

  private visitOptions<Detail extends ChoiceDetail>(
    entry: ChoiceBase<Detail>,
    DetailClass: new (...args: ConstructorParameters<typeof ChoiceDetail>) => Detail,
  ): void {
    const { choiceDetails, ...fields } = this.rawEntry;
    copyFields(fields, entry);
    entry.choiceDetails = new Map();
    for (const stored of Array.isArray(choiceDetails) ? choiceDetails : []) {
      const { index, exitRecursiveLoop } = stored as unknown as ChoiceDetail;
      const detail = new DetailClass(entry, index, exitRecursiveLoop);
      copyFields(stored, detail);
      entry.addChoiceDetail(detail);
    }
  }
}

function copyFields(stored: object, target: object): void {
  for (const [name, value] of Object.entries(stored)) {
    const member = value ? members[name] : undefined;
    (target as Record<string, unknown>)[name] = member ? member(value as never) : value;
  }
}
