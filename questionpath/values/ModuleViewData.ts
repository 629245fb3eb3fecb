import type { ModuleViewPropertyType } from '../enumerations/ModuleViewPropertyType';

/** One parameter of the view that opens after a question path. */
export class ModuleViewData {
  constructor(
    public propertyType: ModuleViewPropertyType,
    public value: string,
  ) {}
}
