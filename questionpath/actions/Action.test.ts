/*
 * Checks where an action gets its English name and what a clone takes over. A mocked text lookup
 * stands behind each case, so the tests see both the name it yields and whether it was asked at
 * all.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { PictureEntry } from '../entries/PictureEntry';
import { ActionType } from '../enumerations/ActionType';
import { QuestionPathType } from '../enumerations/QuestionPathType';
import { Action } from './Action';
import { Action_V2 } from './Action_V2';
import { setEnglishTextLookup } from './englishTexts';

/**
 * Knows only text 5. For another id it gives undefined, as for a text that is missing.
 */
const lookUp = vi.fn((textId: number) => (textId === 5 ? 'Loading' : undefined));

const createAction = (textId: number, englishName?: string) =>
  new Action(1, 2, ActionType.Activity, textId, 3, 4, 17, 0, true, false, -1, 0, '0', englishName);

describe('Action', () => {
  beforeEach(() => {
    setEnglishTextLookup(lookUp);
    lookUp.mockClear();
  });

  it('takes its English name from the texts unless it is given one', () => {
    expect(createAction(5).englishName).toBe('Loading');
    expect(createAction(6).englishName).toBeUndefined();
    expect(createAction(0, 'Rest').englishName).toBe('Rest');
    expect(() => createAction(0)).toThrow("Can't retrieve texts with id = 0.");
    // Text id 0 with fixed action 20 skips the lookup. In the case above both are 0, so the lookup
    // runs and throws.
    const startOfShift = new Action(1, 2, ActionType.Registration, 0, 3, 4, 0, 3, true, false, -1, 20, '0');
    expect(startOfShift.englishName).toBeUndefined();
  });

  it('is cloned with its state and without another look at the texts', () => {
    const action = Object.assign(createAction(6), {
      entries: [new PictureEntry(1)],
      planningEntryCount: 2,
      questionPathType: QuestionPathType.PlyxLandingPage,
    });
    // Creating the action has already asked for text 6, so the count starts again here.
    lookUp.mockClear();

    expect(action.clone()).toEqual(action);
    expect(action.clone().entries).toBe(action.entries);
    expect(action.clone([])).toEqual(Object.assign(action.clone(), { entries: [] }));
    expect(lookUp).not.toHaveBeenCalled();
  });

  it('keeps the version of its instruction set in a clone', () => {
    const action = new Action_V2(1, 4, 2, ActionType.Registration, 5, 3, 4, 0, 0, true, false, -1, 0, '0');

    expect(action).toMatchObject({
      id: 1,
      versionId: 4,
      actionGroupId: 2,
      isPlyx: false,
      englishName: 'Loading',
    });
    // The strict comparison includes the class, so a clone that is a plain `Action` would fail.
    expect(action.clone()).toStrictEqual(action);
  });
});
