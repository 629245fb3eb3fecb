export enum PlanningHyperlinkType {
  Website = 0,
  Download = 1,
  PhoneNumber = 2,
}

/** A link that the back office has put on a planning item. */
export class PlanningHyperLink {
  constructor(
    public label: string,
    public uri: string,
    public type: PlanningHyperlinkType,
  ) {}
}

/** Another app that the driver can open from a planning item. */
export interface PlanningShare {
  name: string;
  package?: string;
  extras?: unknown;
  action?: string;
}

/** Keys of a planning item's configuration that hold more than a text. */
export enum Configuration {
  /** Links: texts of label, target and kind. */
  URL_BLOCK = '202',
  /** Other apps that the driver can open. */
  THIRDPARTY = 'thirdParty',
  OTHERS = 'others',
}
