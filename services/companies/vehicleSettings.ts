import { optionFields } from '@/core/configuration/data/optionFields';
import type { Dice } from '~/e2e/roughday/Dice';
import sample from '../data/vehicleSettings.json';

const groups = {
  UsageAtWork: optionFields.atWork,
  General: optionFields.general,
  Pallet: optionFields.pallet,
  Picture: { ...optionFields.picture, ...optionFields.pictureDimensionsAndQuality },
  Process: optionFields.process,
  Scan: optionFields.scan,
  Signature: optionFields.signature,
} as const;

/** Settings that are the same for all companies, because the tests cannot operate the app with other values. */
const same: readonly string[] = ['planning', 'separate', 'customerName', 'signature', 'processSecurity'];

/** The settings of a vehicle in the format of its channel, each chosen at random. */
export function pickSettings(dice: Dice, isPlannedOnly = false) {
  const FunctionalConfig = Object.entries(groups).map(([name, fields]) => {
    const values = sample[`krPlyxFunctionalConfigurationSetting_${name as keyof typeof groups}`].split(';');
    for (const [key, [place, options]] of Object.entries(fields)) {
      if (same.includes(key)) continue;
      const numbers = Object.values<unknown>(options).filter((value) => typeof value === 'number');
      // The first option of `unplannedActivities` is "NotAvailable": there is no list of activities.
      const [none, ...some] = numbers;
      const offered = key !== 'unplannedActivities' ? numbers : isPlannedOnly ? [none] : some;
      values[place] = String(dice.pick(offered));
    }
    return [name, values.join(';')];
  });
  return { Type: 'Settings', Message: { FunctionalConfig: Object.fromEntries(FunctionalConfig) } };
}
