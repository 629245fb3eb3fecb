import { ActionType } from 'questionpath';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { arrival, loading, plannedWork, waybill } from './atTheCustomer';
import { InstructionSetWriter } from './InstructionSetWriter';
import { border, damage, fuel, rest, waiting } from './onTheRoad';
import { changeOfTrailer, endOfShift, startOfShift } from './shift';

export const driverDayVersion = 9;

const ids = {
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
  startOfShift: 1101,
  endOfShift: 1102,
  changeOfTrailer: 1103,
  report: 1104,
} as const;

/** The whole set of a customer of the first generation: everything that a driver does in a day. */
export function driverDay(): string {
  const set = new InstructionSetWriter(driverDayVersion);
  const { Registration } = ActionType;
  const reportPath = loading(set);

  set.action({
    ActionID: ids.driving,
    TextID: set.text('Driving', 'Rijden', 'Fahren', 'Jazda'),
    // Nobody answers questions while he drives.
    ID: set.pathOfAction([]),
    FixedActionId: FixedActionId.Driving,
    Confirmation: false,
  });
  set.action({
    ActionID: ids.standstill,
    TextID: set.text('Waiting', 'Wachten', 'Warten', 'Oczekiwanie'),
    ID: waiting(set),
    FixedActionId: FixedActionId.Standstill,
    CloseQpWhenDriving: true,
    Confirmation: false,
  });
  set.action({
    ActionID: ids.loading,
    TextID: set.text('Loading', 'Laden', 'Beladen', 'Załadunek'),
    ID: loading(set),
    CloseQpWhenDriving: true,
    PlyxPlaceActionID: [ids.plannedLoading],
  });
  set.action({
    ActionID: ids.border,
    TextID: set.text('Border', 'Grens', 'Grenze', 'Granica'),
    ID: border(set),
  });
  set.action({
    ActionID: ids.fuel,
    TextID: set.text('Refuelling', 'Tanken', 'Betanken', 'Tankowanie'),
    ID: fuel(set, ids.driving),
    CloseQpWhenDriving: true,
  });
  set.action({
    ActionID: ids.rest,
    TextID: set.text('Rest', 'Rust', 'Pause', 'Odpoczynek'),
    ID: rest(set),
    PauseTrip: 1,
  });
  set.action({
    ActionID: ids.arrival,
    TextID: set.text('Arrival', 'Aankomst', 'Ankunft', 'Przyjazd'),
    ID: arrival(set, ids.plannedLoading),
  });
  // Planned work is started from the trip and not from the menu; its report runs beside it.
  for (const isLoading of [true, false]) {
    set.action({
      ActionID: isLoading ? ids.plannedLoading : ids.plannedUnloading,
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
    ActionID: ids.startOfShift,
    Instruction: Registration,
    TextID: set.text('Start of shift', 'Begin dienst', 'Schichtbeginn', 'Początek pracy'),
    ID: startOfShift(set),
    FixedActionId: FixedActionId.StartNewDriver,
    DisableInfo: 3,
  });
  set.action({
    ActionID: ids.endOfShift,
    Instruction: Registration,
    TextID: set.text('End of shift', 'Einde dienst', 'Schichtende', 'Koniec pracy'),
    ID: endOfShift(set),
    FixedActionId: FixedActionId.EndDriver,
    DisableInfo: 3,
  });
  set.action({
    ActionID: ids.changeOfTrailer,
    Instruction: Registration,
    TextID: set.text('Change of trailer', 'Oplegger wisselen', 'Auflieger wechseln', 'Zmiana naczepy'),
    ID: changeOfTrailer(set),
  });
  set.action({
    ActionID: ids.report,
    Instruction: Registration,
    TextID: set.text('Report of the load', 'Laadrapport', 'Ladebericht', 'Raport załadunku'),
    ID: reportPath,
  });
  set.action({
    ActionID: ids.damage,
    TextID: set.text('Damage', 'Schade', 'Schaden', 'Szkoda'),
    ID: damage(set),
  });

  set.docType(1, waybill(set));
  set.docType(2, set.text('Receipt', 'Bon', 'Beleg', 'Paragon'));
  set.docType(
    3,
    set.text('Old waybill', 'Oude vrachtbrief', 'Alter Frachtbrief', 'Stary list przewozowy'),
    false,
  );
  return set.toXml();
}
