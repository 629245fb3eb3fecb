import type { i18n } from '../../startup/i18n';

// Printable characters of a plain keyboard but the backslash; a digit and one of eight marks among them.
const composition = /^(?=.*\d)(?=.*[!@#$%^&*])[!-[\]-~]{10,}$/;

export const isWellComposed = (password: string): boolean => composition.test(password);

const rules: readonly { text: string; pattern: RegExp }[] = [
  { text: 'At least 10 characters', pattern: /^.{10,}$/s },
  { text: 'A digit', pattern: /[0-9]/ },
  { text: 'A lower-case letter', pattern: /[a-z]/ },
  { text: 'One of ! @ # $ % ^ & *', pattern: /[!@#$%^&*]/ },
  { text: 'An upper-case letter', pattern: /[A-Z]/ },
];

/** The checklist under the new password. */
export function checkedRules(password: string, t: typeof i18n.t): { text: string; isMet: boolean }[] {
  const checked: { text: string; isMet: boolean }[] = [];
  for (let index = 0; ; index += 1) {
    const text = t(`password.validationArray.${index}`, rules[index]?.text ?? '');
    if (!text) return checked;
    checked.push({ text, isMet: rules[index]?.pattern.test(password) ?? false });
  }
}
