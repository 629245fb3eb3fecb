/** From the best to the worst. */
export const KPIGrade = { A: 'A', B: 'B', C: 'C', D: 'D', E: 'E' } as const;

export const GradeTypes = { grade: 'grade' } as const;

export const TrendChange = { positive: 'positive', negative: 'negative', neutral: 'neutral' } as const;

type Grade = keyof typeof KPIGrade;

/** Tags use these names for the five colours of the grades, and rings the other ones. */
export const gradeColors: Readonly<Record<Grade, string>> = {
  A: 'successWithDarkGreen',
  B: 'successWithLightGreen',
  C: 'warningInvert',
  D: 'warningWithOrange',
  E: 'errorInvert',
};

export const circularProgressColors: Readonly<Record<Grade, string>> = {
  A: 'successInvert',
  B: 'celadonGreen',
  C: 'flaxYellow',
  D: 'flaxOrange',
  E: 'errorInvert',
};

const isGrade = (letter: string): letter is Grade => Object.hasOwn(KPIGrade, letter);

export function FormatGrade(grade = ''): string | undefined {
  return isGrade(grade) ? gradeColors[grade] : undefined;
}

export function showGradeCircleColor(grade = ''): string | undefined {
  return isGrade(grade) ? circularProgressColors[grade] : undefined;
}

/**
 * The colour of a ring. Without a grade it is 'none', an unknown name that leaves the ring empty: without any colour,
 * the ring would be blue and look like a result.
 */
export function ringColorOf(grade?: string): string {
  return showGradeCircleColor(grade) ?? 'none';
}

export function trendOf(change = 0): keyof typeof TrendChange {
  if (change > 0) return TrendChange.positive;
  return change < 0 ? TrendChange.negative : TrendChange.neutral;
}
