/*
 * Assembles the whole set as XML: each action gets its id, its name in four languages and the path
 * that a builder from the neighbouring modules returns. The same `write` runs for two purposes.
 * Once, while the module loads, it runs with version 0, and the checksum of that text becomes the
 * version. After that, each call of `driverDay` writes a new set that carries this version, with
 * the additions of the caller.
 */
import { ActionType } from 'questionpath';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { arrival, emptyCrates, loading, plannedWork, waybill } from './atTheCustomer';
import { InstructionSetWriter } from './InstructionSetWriter';
import { border, damage, fuel, rest, waiting } from './onTheRoad';
import { changeOfTrailer, endOfShift, startOfShift } from './shift';

/**
 * Activities are numbered from 1001 and registrations from 1101. Paths refer to these ids too: the
 * fuel path to driving, the arrival path to planned loading. The constant must stay above
 * `driverDayVersion`, which already needs it while the module loads.
 */
export const actionIds = {
  driving: 1001,
  standstill: 1002,
  loading: 1003,
  border: 1004,
  fuel: 1005,
  rest: 1006,
  plannedLoading: 1007,
  plannedUnloading: 1008,
  arrival: 1009,
  damage: 1010,
  emptyCrates: 1011,
  startOfShift: 1101,
  endOfShift: 1102,
  changeOfTrailer: 1103,
  report: 1104,
} as const;

/** The instruction set of a customer on the older platform, for all that a driver does in a day. `more` adds to it. */
export const driverDay = (more?: (set: InstructionSetWriter) => void): string =>
  write(driverDayVersion, more);

/**
 * The version is a parameter because a checksum cannot cover itself: it is taken over the text
 * with version 0. It starts at 1, and each character gives sum * 31 + code, modulo 99,991. A first
 * character '<' (code 60) would give 1 * 31 + 60 = 91. The result lies between 0 and 99,990, and
 * any change in the text, even in a translation, can alter it.
 */
function write(version: number, more?: (set: InstructionSetWriter) => void): string {
  const set = new InstructionSetWriter(version);
  const { Registration } = ActionType;
  // Built before the actions, because the planned work, the report and the collecting of empties
  // all refer to this one path.
  const reportPath = loading(set);

  set.action({
    ActionID: actionIds.driving,
    TextID: set.text('Driving', 'Rijden', 'Fahren', 'Jazda'),
    // Driving has no questions.
    ID: set.pathOfAction([]),
    FixedActionId: FixedActionId.Driving,
    Confirmation: false,
  });
  set.action({
    ActionID: actionIds.standstill,
    TextID: set.text('Waiting', 'Wachten', 'Warten', 'Oczekiwanie'),
    ID: waiting(set),
    FixedActionId: FixedActionId.Standstill,
    CloseQpWhenDriving: true,
    Confirmation: false,
  });
  // Calls `loading` again for a path of its own instead of taking `reportPath`.
  set.action({
    ActionID: actionIds.loading,
    TextID: set.text('Loading', 'Laden', 'Beladen', 'Załadunek'),
    ID: loading(set),
    CloseQpWhenDriving: true,
    PlyxPlaceActionID: [actionIds.plannedLoading],
  });
  set.action({
    ActionID: actionIds.border,
    TextID: set.text('Border', 'Grens', 'Grenze', 'Granica'),
    ID: border(set),
  });
  // The id of driving goes in because the path ends by naming the action that comes next.
  set.action({
    ActionID: actionIds.fuel,
    TextID: set.text('Refuelling', 'Tanken', 'Betanken', 'Tankowanie'),
    ID: fuel(set, actionIds.driving),
    CloseQpWhenDriving: true,
  });
  set.action({
    ActionID: actionIds.rest,
    TextID: set.text('Rest', 'Rust', 'Pause', 'Odpoczynek'),
    ID: rest(set),
    PauseTrip: 1,
  });
  set.action({
    ActionID: actionIds.arrival,
    TextID: set.text('Arrival', 'Aankomst', 'Ankunft', 'Przyjazd'),
    ID: arrival(set, actionIds.plannedLoading),
  });
  // Planned work is started from the trip and not from the menu. Its registration runs beside it.
  for (const isLoading of [true, false]) {
    // The first pass writes action 1007 with place action 1, the second 1008 with place action 2.
    // Both link to the same report path.
    set.action({
      ActionID: isLoading ? actionIds.plannedLoading : actionIds.plannedUnloading,
      TextID: isLoading
        ? set.text(
            'Loading at the customer',
            'Laden bij de klant',
            'Beladen beim Kunden',
            'Załadunek u klienta',
          )
        : set.text(
            'Unloading at the customer',
            'Lossen bij de klant',
            'Entladen beim Kunden',
            'Rozładunek u klienta',
          ),
      ID: plannedWork(set, isLoading),
      LinkedPlyxRegistration: reportPath,
      PlaceActionID: isLoading ? 1 : 2,
      PlanningModule: '201;204',
    });
  }

  set.action({
    ActionID: actionIds.startOfShift,
    Instruction: Registration,
    TextID: set.text('Start of shift', 'Begin dienst', 'Schichtbeginn', 'Początek pracy'),
    ID: startOfShift(set),
    FixedActionId: FixedActionId.StartNewDriver,
    DisableInfo: 3,
  });
  set.action({
    ActionID: actionIds.endOfShift,
    Instruction: Registration,
    TextID: set.text('End of shift', 'Einde dienst', 'Schichtende', 'Koniec pracy'),
    ID: endOfShift(set),
    FixedActionId: FixedActionId.EndDriver,
    DisableInfo: 3,
  });
  set.action({
    ActionID: actionIds.changeOfTrailer,
    Instruction: Registration,
    TextID: set.text('Change of trailer', 'Oplegger wisselen', 'Auflieger wechseln', 'Zmiana naczepy'),
    ID: changeOfTrailer(set),
  });
  // Makes the linked report path an action in its own right, so it has to use the same id as
  // `LinkedPlyxRegistration` above.
  set.action({
    ActionID: actionIds.report,
    Instruction: Registration,
    TextID: set.text('Report of the load', 'Laadrapport', 'Ladebericht', 'Raport załadunku'),
    ID: reportPath,
  });
  set.action({
    ActionID: actionIds.damage,
    TextID: set.text('Damage', 'Schade', 'Schaden', 'Szkoda'),
    ID: damage(set),
  });
  set.action({
    ActionID: actionIds.emptyCrates,
    TextID: set.text('Collecting empties', 'Leeggoed ophalen', 'Leergut abholen', 'Odbiór opakowań'),
    ID: emptyCrates(set),
    LinkedPlyxRegistration: reportPath,
    PlaceActionID: 3,
  });

  set.docType(1, waybill(set));
  set.docType(2, set.text('Receipt', 'Bon', 'Beleg', 'Paragon'));
  set.docType(
    3,
    set.text('Old waybill', 'Oude vrachtbrief', 'Alter Frachtbrief', 'Stary list przewozowy'),
    false,
  );
  // Runs after the standard actions and document types and before `toXml`, so that the additions
  // end up in the same XML.
  more?.(set);
  return set.toXml();
}

/** A checksum, so that an app that holds another set asks for this one. */
export const driverDayVersion = [...write(0)].reduce(
  (sum, character) => (sum * 31 + character.charCodeAt(0)) % 99_991,
  1,
);
