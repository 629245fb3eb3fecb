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

/** What all companies have here, since the played hands know no other way. */
const same: readonly string[] = ['planning', 'separate', 'customerName', 'signature', 'processSecurity'];

/** The settings of a vehicle as its channel brings them. Its owner has made up his own mind about each of them. */
export function pickSettings(dice: Dice, isPlannedOnly = false) {
  const FunctionalConfig = Object.entries(groups).map(([name, fields]) => {
    const values = sample[`krPlyxFunctionalConfigurationSetting_${name as keyof typeof groups}`].split(';');
    for (const [key, [place, options]] of Object.entries(fields)) {
      if (same.includes(key)) continue;
      const numbers = Object.values<unknown>(options).filter((value) => typeof value === 'number');
      // Whether there is a list of activities: "NotAvailable" comes first.
      const [none, ...some] = numbers;
      const offered = key !== 'unplannedActivities' ? numbers : isPlannedOnly ? [none] : some;
      values[place] = String(dice.pick(offered));
    }
    return [name, values.join(';')];
  });
  return { Type: 'Settings', Message: { FunctionalConfig: Object.fromEntries(FunctionalConfig) } };
}
