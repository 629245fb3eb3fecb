/** How a question asks for a date or a time. */
export interface DateTimeFormat {
  /** The text that explains it to the driver. */
  maskText: string;
  /** The same for each field. */
  placeholders: readonly string[];
  format: string;
  /** The whole format when there is one field only. */
  dateFormat: string;
  timeFormat: string;
  hasTwoFields: boolean;
}
