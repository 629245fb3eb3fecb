/** The keys of the parameters that a next view is opened with. */
export enum ModuleViewPropertyType {
  NewMessageSubject = 1,
  NewMessageBody = 2,
  NewMessageOnSendGotoView = 3,
  NewMessageOnCancelGotoView = 4,
}
