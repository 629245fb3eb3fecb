/** The chat implementations. */
enum MessagingModule {
  Mirrorfly = 0,
}

export const messagingConstants = {
  MessagingModule,
  /** Text layouts of list items. */
  variants: {
    default: 'default',
    singleLine: 'singleLine',
    multiLine: 'multiLine',
    longerAction: 'longerAction',
  },
  messagingRequestTypes: { umUserDetails: 'UM_USER_DETAILS' },
} as const;
