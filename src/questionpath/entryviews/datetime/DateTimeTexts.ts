/** What stands in the two fields. A question for a date or a time alone has only the first. */
export interface DateTimeTexts {
  date: string;
  time: string;
}
