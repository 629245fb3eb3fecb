/** What the driver did in a workflow. */
export enum IEntryOperation {
  ADD = 'Add',
  COMPLETED = 'Completed',
  DELETE = 'Delete',
  CANCEL_QP = 'Cancelled',
  STARTED = 'Started',
}
