/*
 * Renders one timer for each entry of a constant table, then a single animated one that runs from
 * 120 down to 0.
 */
import { Timer } from '../timers/Timer';
import type { TimerProps } from '../timers/TimerProps';
import { Sample } from './Sample';
import { say } from './samples';

/**
 * The texts are written by hand and must follow the numbers: 2700 / 60 is 45, hence `45m`, and
 * 16200 / 3600 is 4.5, hence `4h30`. In the `split` entries `splitCount` equals `duration`, one
 * part for each unit.
 */
const timers: readonly TimerProps[] = [
  { duration: 2700, endValue: 900, fixedText: '45m', textDivider: true },
  { duration: 16200, endValue: 15300, fixedText: '4h30', textDivider: true, strokeColor: 'warning' },
  { duration: 6, endValue: 2, counter: true, donutType: 'split', splitCount: 6, fixedText: '6' },
  { duration: 6, endValue: 1, counter: true, donutType: 'split', splitCount: 6, fixedText: '6' },
  { duration: 3, endValue: 2, counter: true, donutType: 'split', splitCount: 3, fixedText: '3' },
  { duration: 2, endValue: 1, counter: true, donutType: 'split', splitCount: 2, fixedText: '2' },
  { duration: 90, variant: 'percentage', percentageValue: '85%', strokeColor: 'success' },
  { duration: 90, variant: 'fraction', fractionNumerator: 12, fixedText: '100Kms', textDivider: true },
  {
    duration: 90,
    variant: 'topValueDescription',
    fractionNumerator: 3,
    topValueDescription: say('activity'),
    fixedText: '24',
    textDivider: true,
    strokeColor: 'flaxOrange',
  },
  { duration: 90, variant: 'Timer', timer: '12%', strokeColor: 'errorInvert' },
  { duration: 90, variant: 'description', description: '12', fixedText: 'L/100', strokeColor: 'infoInvert' },
];

export function Timers() {
  // The index is good enough as a key because the table never changes order. `isFocused` comes
  // after the spread, so it applies to every entry.
  return (
    <>
      <Sample name="Timer" row>
        {timers.map((timer, index) => (
          <Timer key={index} {...timer} isFocused />
        ))}
      </Sample>
      <Sample name="Timer, animation" row>
        <Timer animation duration={120} startValue={120} endValue={0} />
      </Sample>
    </>
  );
}
