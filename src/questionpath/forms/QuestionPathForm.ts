import { type Entry, PlanningLevelType, type ShowTableContentsEntry } from 'questionpath';
import type { FormFeatureType } from './FormFeatureType';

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
