export enum PlanningHyperlinkType {
  Website = 0,
  Download = 1,
  PhoneNumber = 2,
}

/** A link that the office has given a planning item. */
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

/** Keys in the configuration of a planning item whose value is more than a text. */
export enum Configuration {
  /** Links, each as a text with label, target and kind. */
  URL_BLOCK = '202',
  /** Other apps that the driver can open. */
  THIRDPARTY = 'thirdParty',
  OTHERS = 'others',
}
