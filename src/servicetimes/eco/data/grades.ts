/** From the best to the worst. */
export const KPIGrade = { A: 'A', B: 'B', C: 'C', D: 'D', E: 'E' } as const;

export const GradeTypes = { grade: 'grade' } as const;

export const TrendChange = { positive: 'positive', negative: 'negative', neutral: 'neutral' } as const;

type Grade = keyof typeof KPIGrade;

/** Tags and rings have names of their own for the same five colours. */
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

/** A ring without a colour would be blue and look like a result. One whose colour has an unknown name stays empty. */
export function ringColorOf(grade?: string): string {
  return showGradeCircleColor(grade) ?? 'none';
}

export function trendOf(change = 0): keyof typeof TrendChange {
  if (change > 0) return TrendChange.positive;
  return change < 0 ? TrendChange.negative : TrendChange.neutral;
}
