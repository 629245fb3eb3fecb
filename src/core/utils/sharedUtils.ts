/** One door to the small helpers of this folder. */
export * from './alerts';
export * from './clientIds';
export * from './connection';
export * from './currentTime';
export * from './getBase64EncodedFromUri';
export * from './getDistance';
export * from './getDocTypeNumber';
export * from './movement';
export * from './valueChecks';
