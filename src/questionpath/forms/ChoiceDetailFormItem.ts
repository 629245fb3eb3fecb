import type { ChoiceDetail } from 'questionpath';

/** An option of a choice as a form shows it. */
export abstract class ChoiceDetailFormItem {
  constructor(public choiceDetail: ChoiceDetail) {}

  /** Names the option all over the instruction set; answers go by its `index`. */
  get id(): number | undefined {
    return this.choiceDetail.id;
  }

  get index(): number {
    return this.choiceDetail.index;
  }

  get textId(): number | undefined {
    return this.choiceDetail.textId;
  }

  get showOnTrip(): boolean | undefined {
    return this.choiceDetail.showOnTrip;
  }

  get showOnPlace(): boolean | undefined {
    return this.choiceDetail.showOnPlace;
  }

  get showOnJob(): boolean | undefined {
    return this.choiceDetail.showOnJob;
  }

  get showOnProduct(): boolean | undefined {
    return this.choiceDetail.showOnProduct;
  }
}
