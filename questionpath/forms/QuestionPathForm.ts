import type { Entry } from '../entries/Entry';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import { PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';

/** The `singleItemId` of a question about every item of its form. */
export const allItems = -1;

/** The part that a record plays in the answer to a form. Saved answers carry these numbers. */
export enum FieldType {
  /** Opens every answer. */
  Stc = 0,
  /** Says what was answered: the option's index, the id of a picture or document. */
  RootEntry = 1,
  Description = 2,
  AmountLoaded = 3,
  AmountUnloaded = 4,
  Comment = 5,
  CustomerName = 6,
  CustomerEmail = 7,
  /** 0 when the customer was absent, whatever the name says. */
  CustomerPresent = 8,
  Opinion = 9,
  Signature = 10,
  DocumentType = 11,
}

/** The kinds of forms. Saved answers carry these texts. */
export enum FormFeatureType {
  Problem = 'Problem',
  ExtraInfo = 'ExtraInfo',
  PalletInfo = 'PalletInfo',
  DocumentScan = 'DocumentScan',
  Picture = 'Picture',
  Signature = 'Signature',
  ProductsScan = 'ProductsScan',
}

/** One answer to a form, as a screen passes it on. */
export abstract class FormDataItem {
  /** The run of the question path that asks for the answer. A registration uses the forms of the activity beside it. */
  askedBy?: number;

  constructor(
    public type: FormFeatureType,
    public formId: number,
    public planningContext: PlanningContextProxy | undefined,
    /** Milliseconds since 1970. */
    public timestamp: number,
  ) {}
}

interface ShownOnLevels {
  showOnTrip?: boolean;
  showOnPlace?: boolean;
  showOnJob?: boolean;
  showOnProduct?: boolean;
}

/** A form of the landing page: a view on the entries that it was built from. It holds no answers. */
export abstract class QuestionPathForm {
  constructor(
    public stc: ShowTableContentsEntry,
    public root: Entry,
    public formFeatureType: FormFeatureType,
  ) {}

  get formId(): number {
    return this.root.id;
  }

  get titleTextId(): number {
    return this.root.textId;
  }

  filterPlanningLevelItems<Item extends ShownOnLevels>(
    items: readonly Item[],
    planningLevel: PlanningLevelType | undefined,
  ): Item[] {
    switch (planningLevel) {
      case PlanningLevelType.Trip:
        return items.filter((item) => item.showOnTrip);
      case PlanningLevelType.Place:
        return items.filter((item) => item.showOnPlace);
      case PlanningLevelType.Job:
        return items.filter((item) => item.showOnJob);
      case PlanningLevelType.Product:
        return items.filter((item) => item.showOnProduct);
      default:
        return [];
    }
  }
}
