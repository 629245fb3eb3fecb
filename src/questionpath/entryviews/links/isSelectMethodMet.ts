import { SelectMethodType } from 'questionpath';

/**
 * Whether the driver has opened as much as the question wants. Where nothing is offered, nothing is wanted; as long as
 * it is unknown what is offered, that cannot be said.
 */
export function isSelectMethodMet(
  method: SelectMethodType,
  offered: readonly string[] | undefined,
  done: readonly string[],
): boolean {
  if (method === SelectMethodType.Optional) return true;
  if (!offered) return false;
  if (offered.length === 0) return true;
  if (method === SelectMethodType.MandatoryAtLeastOne) return done.length > 0;
  return offered.every((name) => done.includes(name));
}
