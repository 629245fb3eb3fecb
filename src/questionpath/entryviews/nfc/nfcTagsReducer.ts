interface NfcTag {
  tagId: string;
  /** False while the driver can still undo the removal of the tag. */
  visible: boolean;
}

export interface NfcTagsState {
  tags: readonly NfcTag[];
  /** A second tag where only one is allowed. The driver is asked whether it replaces the first. */
  waitingTag?: string;
  removedTag?: string;
  /** The tag that was read last, highlighted for a moment. */
  newTag?: string;
  /** The message to the driver. Each message is a new object. */
  notice?: { kind: 'known' | 'removed'; tagId: string };
}

export type NfcTagsAction =
  | { type: 'read'; tagId: string; isSingle: boolean }
  | { type: 'replaced' }
  | { type: 'kept' }
  | { type: 'removed'; tagId: string }
  | { type: 'undone' }
  | { type: 'noticeEnded' }
  | { type: 'newTagSeen' };

/** The tags that the driver has read, the last one first. */
export function nfcTagsReducer(state: NfcTagsState, action: NfcTagsAction): NfcTagsState {
  const { tags, waitingTag, removedTag } = state;
  switch (action.type) {
    case 'read': {
      const { tagId, isSingle } = action;
      if (tags.some((tag) => tag.visible && tag.tagId === tagId)) {
        return { ...state, notice: { kind: 'known', tagId } };
      }
      if (isSingle && tags.length > 0) return { ...state, waitingTag: tagId };
      // The tag may be in the list already, as removed a moment ago.
      const others = tags.filter((tag) => tag.tagId !== tagId);
      return { ...state, tags: [{ tagId, visible: true }, ...others], newTag: tagId };
    }
    case 'replaced':
      if (waitingTag === undefined) return state;
      return { ...state, tags: [{ tagId: waitingTag, visible: true }], waitingTag: undefined };
    case 'kept':
      return { ...state, waitingTag: undefined };
    case 'removed':
      return {
        ...state,
        tags: tags.map((tag) => (tag.tagId === action.tagId ? { ...tag, visible: false } : tag)),
        removedTag: action.tagId,
        notice: { kind: 'removed', tagId: action.tagId },
      };
    case 'undone':
    case 'noticeEnded': {
      const back = action.type === 'undone' ? removedTag : undefined;
      const kept = tags.filter(({ tagId, visible }) => visible || tagId === back);
      return {
        ...state,
        tags: kept.map(({ tagId }) => ({ tagId, visible: true })),
        removedTag: undefined,
        notice: undefined,
      };
    }
    case 'newTagSeen':
      return { ...state, newTag: undefined };
  }
}
