/** Whether the place in a workflow report can be trusted. */
export enum ILocationValidity {
  VALID = 'Valid',
  INVALID = 'Invalid',
}
