/*
 * Builds the question paths for the start and the end of a shift and for a change of trailer. Each
 * exported builder adds its texts and entries to the writer it is given and returns the number
 * from `pathOfAction`. Entries hand values on through named buffers, so the entry that fills a
 * buffer has to stand before the one that reads it. The odometer buffer links two builders:
 * `startOfShift` stores the reading that `endOfShift` compares and subtracts. Side branches are
 * made with `path` and hung on an answer or a selection as a reference.
 */
import {
  FontStyleType,
  InfoMessageType,
  InstructionType,
  KeyboardType,
  ModuleViewPropertyType,
  ModuleViewType,
  NfcScanType,
  NumericCompareType,
  NumericOperationType,
  SystemParameterType,
  TextMessageSendType,
  TrailerCouplingType,
  VisualizationType,
} from 'questionpath';
import { buffers } from './buffers';
import type { InstructionSetWriter, Reference } from './InstructionSetWriter';

const kinds = InstructionType;

/** The driver picks the trailer from a list if there is one, and otherwise types its licence plate. */
function couplingOf(set: InstructionSetWriter): Reference[] {
  // Both ways of naming the trailer end in this one entry, so it is made first. It takes the
  // trailer from `buffers.trailer`, which the selection or the typed plate has to fill before.
  const connect = set.entry(kinds.TrailerConnect, 0, { TrailerSourceBuffer: buffers.trailer });
  // The branch for typing. The plate goes into the buffer that `connect` reads, and connecting
  // follows as the second step. The mask describes 4 to 10 capitals, digits or dashes: AB-12-CD
  // fits with its 8 characters, ab-12-cd doesn't.
  const typed = set.path(
    set.entry(
      kinds.AlphaNumeric,
      set.text(
        'Licence plate of the trailer',
        'Kenteken van de oplegger',
        'Kennzeichen des Aufliegers',
        'Numer rejestracyjny naczepy',
      ),
      {
        Storage: buffers.trailer,
        DisplayFromStorage: buffers.trailer,
        Keyboard: KeyboardType.AlphaNumeric,
        Trailer: TrailerCouplingType.None,
        Mask: {
          TextID: set.text(
            'Capitals, digits and dashes',
            'Hoofdletters, cijfers en streepjes',
            'Großbuchstaben, Ziffern und Striche',
            'Wielkie litery, cyfry i myślniki',
          ),
          RegEx: '[A-Z0-9-]{4,10}',
        },
      },
    ),
    connect,
  );
  // An array with a single entry, so that callers can spread it between their own entries. `ISRef`
  // leads from a selected trailer straight to `connect`, while `other` leads through the typed
  // plate first. Both store the trailer in the same buffer, so `connect` needn't know which way
  // was taken.
  return [
    set.entry(
      kinds.TrailerSelect,
      set.text(
        'Which trailer do you take?',
        'Welke oplegger neem je mee?',
        'Welchen Auflieger nimmst du mit?',
        'Którą naczepę bierzesz?',
      ),
      { TrailerDestinationBuffer: buffers.trailer, ISRef: { ...set.path(connect) }, other: { ...typed } },
    ),
  ];
}

/** Asks for the vehicle, the trailer and the time, and greets the driver by his name. */
export function startOfShift(set: InstructionSetWriter): number {
  // Made before the main path, because the choice below needs its reference. Only the answer that
  // reports a defect carries it; the answer "Yes" has no `ISRef` and opens no branch.
  const defect = set.path(
    set.entry(
      kinds.AlphaNumeric,
      set.text('What is broken?', 'Wat is er kapot?', 'Was ist defekt?', 'Co jest zepsute?'),
      { Keyboard: KeyboardType.AlphaNumeric },
    ),
    set.entry(
      kinds.SetDocPicture,
      set.text(
        'Take a picture of the damage',
        'Maak een foto van de schade',
        'Fotografiere den Schaden',
        'Zrób zdjęcie uszkodzenia',
      ),
    ),
  );
  // The name of the driver has to be copied into its buffer before the message that shows it. The
  // title consists of two parts, "Welcome " and the name, hence the space at the end of each
  // greeting. Entries without a question of their own pass 0 as their text, or nothing.
  return set.pathOfAction([
    set.entry(kinds.CopySystemToBuffer, 0, {
      SystemParameter: SystemParameterType.DriverName,
      Destination: buffers.driverName,
    }),
    set.entry(kinds.InfoMessage, 0, {
      MessageType: InfoMessageType.Info,
      Visualization: VisualizationType.TitleAndPopup,
      MessageTitlePart: [
        { Order: 1, TextFix: set.text('Welcome ', 'Welkom ', 'Willkommen ', 'Witaj ') },
        { Order: 2, TextBuffer: buffers.driverName, FontStyle: FontStyleType.Bold },
      ],
      MessageBodyPart: {
        Order: 1,
        TextFix: set.text(
          'Check your vehicle before you leave.',
          'Controleer je voertuig voor je vertrekt.',
          'Prüfe dein Fahrzeug vor der Abfahrt.',
          'Sprawdź pojazd przed wyjazdem.',
        ),
        NewLineAfter: true,
      },
    }),
    set.entry(kinds.Numeric, set.text('Odometer', 'Kilometerstand', 'Kilometerstand', 'Stan licznika'), {
      Numbers: 7,
      Storage: buffers.odometer,
      DisplayFromStorage: buffers.odometer,
    }),
    set.entry(
      kinds.Choice,
      set.text(
        'Is the vehicle in order?',
        'Is het voertuig in orde?',
        'Ist das Fahrzeug in Ordnung?',
        'Czy pojazd jest sprawny?',
      ),
      {
        Choice: [
          { TextID: yes(set) },
          {
            TextID: set.text(
              'No, there is a defect',
              'Nee, er is iets kapot',
              'Nein, es gibt einen Defekt',
              'Nie, jest usterka',
            ),
            ISRef: { ...defect },
          },
        ],
      },
    ),
    ...couplingOf(set),
    set.entry(
      kinds.DateTime,
      set.text('Start of your shift', 'Begin van je dienst', 'Beginn deiner Schicht', 'Początek zmiany'),
      { ProposeCurrent: true, Mask: { TextID: 0, RegEx: 'DD-MM-YYYY HH.mm' } },
    ),
    set.entry(kinds.Mute),
    set.entry(kinds.SetNextView, 0, {
      View: ModuleViewType.InstructionSetModuleActivitiesPage,
      ViewProperty: { ViewPropertyKey: ModuleViewPropertyType.NewMessageSubject, ViewPropertyValue: 'Start' },
    }),
  ]);
}

/**
 * The texts are in English, Dutch, German and Polish, and each call in this file keeps that order.
 * `startOfShift` can use this constant from above its declaration, because the name is only looked
 * up when that function runs.
 */
export const yes = (set: InstructionSetWriter) => set.text('Yes', 'Ja', 'Ja', 'Tak');
export const no = (set: InstructionSetWriter) => set.text('No', 'Nee', 'Nein', 'Nie');

/** Calculates the distance of the day, shows it and reports it to the office. */
export function endOfShift(set: InstructionSetWriter): number {
  // One text for both the popup and the message to the office. It begins with a space because it
  // directly follows the number: 350 gives "350 kilometres".
  const kilometres = set.text(' kilometres', ' kilometer', ' Kilometer', ' kilometrów');
  // Stands outside the main path: only the answer "Yes" to the question about the key leads to it.
  const scanOfKey = set.entry(
    kinds.ScanNFC,
    set.text(
      'Hold the key tag to the device',
      'Houd de sleutelhanger tegen het toestel',
      'Halte den Schlüsselanhänger an das Gerät',
      'Przyłóż brelok do urządzenia',
    ),
    {
      Type: NfcScanType.SingleScanVisible,
      StoreScanCount: buffers.scanCount,
      StoreScans: buffers.scannedTags,
    },
  );
  // The first steps build on each other: the reading is typed, the one from the start is
  // subtracted, and the difference is converted into the text buffer that the popup and the
  // message show. With 120000 at the start and 120350 at the end, 120000 <= 120350 holds, the
  // distance is 350 and the office reads "Shift ended after 350 kilometres". An equal reading
  // passes too and gives 0.
  return set.pathOfAction([
    set.entry(
      kinds.Numeric,
      set.text(
        'Odometer at the end of your shift',
        'Kilometerstand aan het einde van je dienst',
        'Kilometerstand am Ende deiner Schicht',
        'Stan licznika na koniec zmiany',
      ),
      {
        Numbers: 7,
        Storage: buffers.odometerAtEnd,
        // The buffer is on the left side: its value must not be greater than the typed one.
        Compare: { CompareMethod: NumericCompareType.LessThanOrEqualTo, Storage: buffers.odometer },
      },
    ),
    set.entry(kinds.NumericOperation, 0, {
      Operation: NumericOperationType.Subtract,
      Source1: buffers.odometerAtEnd,
      Source2: buffers.odometer,
      Destination: buffers.distance,
    }),
    set.entry(kinds.Convert, 0, { Source: buffers.distance, Destination: buffers.distanceText }),
    set.entry(kinds.InfoMessage, 0, {
      MessageType: InfoMessageType.Info,
      Visualization: VisualizationType.Popup,
      MessageTitlePart: {
        Order: 1,
        TextFix: set.text('Driven today', 'Vandaag gereden', 'Heute gefahren', 'Dziś przejechano'),
      },
      MessageBodyPart: [
        { Order: 1, TextBuffer: buffers.distanceText, FontStyle: FontStyleType.Bold },
        { Order: 2, TextFix: kilometres },
      ],
    }),
    set.entry(
      kinds.Choice,
      set.text(
        'Do you leave the trailer here?',
        'Laat je de oplegger hier staan?',
        'Lässt du den Auflieger hier stehen?',
        'Czy zostawiasz tu naczepę?',
      ),
      {
        Choice: [
          { TextID: yes(set), ISRef: { ...set.path(set.entry(kinds.TrailerDisconnect)) } },
          { TextID: no(set) },
        ],
      },
    ),
    set.entry(
      kinds.Choice,
      set.text(
        'Do you hand in the key?',
        'Lever je de sleutel in?',
        'Gibst du den Schlüssel ab?',
        'Czy oddajesz klucz?',
      ),
      { Choice: [{ TextID: yes(set), ISRef: { ...set.path(scanOfKey) } }, { TextID: no(set) }] },
    ),
    set.entry(kinds.RegisterAllowance),
    set.entry(kinds.SendTextMessage, 0, {
      SendMethod: TextMessageSendType.UponFinishingQuestionPath,
      MessagePart: [
        {
          Order: 1,
          TextFix: set.text(
            'Shift ended after ',
            'Dienst beëindigd na ',
            'Schicht beendet nach ',
            'Zmiana zakończona po ',
          ),
        },
        { Order: 2, TextBuffer: buffers.distanceText },
        { Order: 3, TextFix: kilometres, NewLineAfter: true },
      ],
    }),
  ]);
}

/**
 * Disconnects the present trailer before it asks for the next one, with the same questions as at
 * the start of the shift. In workflows.ts the returned number becomes the `ID` of the action.
 */
export function changeOfTrailer(set: InstructionSetWriter): number {
  return set.pathOfAction([set.entry(kinds.TrailerDisconnect), ...couplingOf(set)]);
}
