export { Action } from './actions/Action';
export { Action_V2 } from './actions/Action_V2';
export { setEnglishTextLookup } from './actions/englishTexts';
export { setUniqueIdSource } from './forms/uniqueIds';
export * from './questionPathCore';
