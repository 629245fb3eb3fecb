import type { Entry } from '../entries/Entry';
import type { ActionType } from '../enumerations/ActionType';
import { QuestionPathType } from '../enumerations/QuestionPathType';
import { getEnglishText } from './englishTexts';

/** What a driver can start: an activity or a registration, with the question path that it runs. */
export class Action {
  entries: Entry[] = [];
  isPlyx: boolean;
  /** How many entries of the question path load or show planning items. */
  planningEntryCount = 0;
  questionPathType: QuestionPathType = QuestionPathType.DovraQuestionPath;
  englishName: string | undefined;

  /**
   * @param disableInfo only an action whose code is below 3 is listed.
   * @param planningModule numbers separated by ";", "0" for none.
   * @param englishName without one, the English text of `textId`. An action with a fixed meaning needs neither.
   */
  constructor(
    public id: number,
    public actionGroupId: number,
    public actionType: ActionType,
    public textId: number,
    public questionPathId: number,
    public placeActionId: number,
    public linkedPlyxRegistrationId: number,
    public disableInfo: number,
    public confirmation: boolean,
    public closeQpWhenDriving: boolean,
    public plyxPlaceActionId: number,
    public fixedActionId: number,
    public planningModule: string,
    englishName?: string,
  ) {
    this.isPlyx = linkedPlyxRegistrationId > 0;
    this.englishName = englishName ?? (textId || !fixedActionId ? getEnglishText(textId) : undefined);
  }

  /** A copy with the given entries, else with this action's own list of them. */
  clone(entries: Entry[] = this.entries): this {
    const clone: this = Object.create(Object.getPrototypeOf(this));
    return Object.assign(clone, this, { entries, isPlyx: this.linkedPlyxRegistrationId > 0 });
  }
}
