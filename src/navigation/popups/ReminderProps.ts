export interface ReminderProps {
  open?: boolean;
  /** The cross. */
  onClose: () => void;
  /** "Cancel". */
  onDismiss: () => void;
  /** The way to what the reminder is about. */
  onAccept: () => void;
}
