/*
 * Builds the question paths for what happens between customers: borders, fuel, rest, damage and
 * waiting. Each function adds its entries to the writer it is given and returns the number of the
 * path, which the caller puts in an action. Side paths are made first with `set.path`, and a
 * choice or a jump in the main path then refers to them. Entries run in the order of the array and
 * pass values on through the shared buffers, so an entry that fills a buffer has to stand before
 * the one that reads it.
 */
import {
  ActionType,
  InstructionType,
  NfcScanType,
  NumericCompareType,
  NumericOperationType,
  TextMessageSendType,
} from 'questionpath';
import { buffers } from './buffers';
import type { InstructionSetWriter } from './InstructionSetWriter';

const kinds = InstructionType;

/** Offers the countries of the last two borders first, and counts the stamps on the papers. */
export function border(set: InstructionSetWriter): number {
  // A loop of one question: "Not yet" does not leave it, so the question returns until the driver
  // picks "All of them".
  const stamp = set.path(
    set.entry(
      kinds.Choice,
      set.text(
        'Are the papers stamped?',
        'Zijn de papieren gestempeld?',
        'Sind die Papiere gestempelt?',
        'Czy dokumenty są podstemplowane?',
      ),
      {
        RecursiveLoop: true,
        Choice: [
          { TextID: set.text('Not yet', 'Nog niet', 'Noch nicht', 'Jeszcze nie'), ExitRecursiveLoop: false },
          { TextID: set.text('All of them', 'Allemaal', 'Alle', 'Wszystkie') },
        ],
      },
    ),
  );
  // Stores the typed name in the same buffer as the choice that leads here, so later entries find
  // the country in one place however it was given.
  const typed = set.path(
    set.entry(kinds.AlphaNumeric, set.text('Which country?', 'Welk land?', 'Welches Land?', 'Jaki kraj?'), {
      Storage: buffers.lastCountry,
    }),
  );
  // One text id serves all three options below. The first two differ by the buffer they carry, and
  // the third by its reference to the path for typing.
  const otherCountry = set.text('Another country', 'Een ander land', 'Ein anderes Land', 'Inny kraj');
  // The buffers are prepared before the choice that reads them. The stamp counter is set to 2
  // right before the entry that decrements it, since the buffer is shared and could still hold
  // what an earlier border left there. References such as `{ ...typed }` are copies, so each entry
  // has an object of its own.
  return set.pathOfAction([
    // Before the first border the last country is empty, and its option is not offered.
    set.entry(kinds.AddString, 0, {
      SourceIndex: buffers.lastCountry.Index,
      SourceIndex2: buffers.nothing.Index,
      DestinationIndex: buffers.lastCountry.Index,
    }),
    set.entry(kinds.SetString, set.text('Belgium', 'België', 'Belgien', 'Belgia'), {
      DestinationIndex: buffers.countryBefore.Index,
      StartIndex: 0,
      Length: 20,
    }),
    set.entry(
      kinds.ChoiceVar,
      set.text(
        'Which country do you enter?',
        'Welk land rijd je binnen?',
        'In welches Land fährst du ein?',
        'Do jakiego kraju wjeżdżasz?',
      ),
      {
        Storage: buffers.lastCountry,
        Choice: [
          { TextID: otherCountry, Storage: buffers.lastCountry, ShowIfBufferEmpty: false },
          { TextID: otherCountry, Storage: buffers.countryBefore, ShowIfBufferEmpty: false },
          { TextID: otherCountry, ISRef: { ...typed } },
        ],
      },
    ),
    set.entry(kinds.SetNumber, 0, { Value: 2, Destination: buffers.stampsToGo }),
    set.entry(kinds.DecrementAndJump, 0, { Source: buffers.stampsToGo, TrueQP: { ...stamp } }),
    set.entry(kinds.SetNavigationPreview),
  ]);
}

/** Calculates the price, asks for the receipt of a large amount, and continues with driving. */
export function fuel(set: InstructionSetWriter, drivingActionId: number): number {
  // Reached only through the jump on the amount. The scan comes first, because the second entry
  // crops the picture.
  const receipt = set.path(
    set.entry(
      kinds.SetDocDocscan,
      set.text('Scan the receipt', 'Scan de bon', 'Scanne den Beleg', 'Zeskanuj paragon'),
    ),
    set.entry(
      kinds.SetPictureEdit,
      set.text('Crop the picture', 'Snijd de foto bij', 'Schneide das Bild zu', 'Przytnij zdjęcie'),
    ),
  );
  // Litres times price gives the amount, and more than 100 leads to the receipt: 80 litres at 1.50
  // make 120 and ask for it, 60 litres make 90 and do not. Exactly 100 does not either, as the
  // comparison is strict. The amount must be converted to text before the message, which takes its
  // second part from the text buffer. The price question displays the buffer that it also fills,
  // so an earlier price can be proposed. Naming the next action comes last, after the message.
  return set.pathOfAction([
    set.entry(
      kinds.Numeric,
      set.text('How many litres?', 'Hoeveel liter?', 'Wie viele Liter?', 'Ile litrów?'),
      { Numbers: 4, Storage: buffers.litres },
    ),
    set.entry(
      kinds.Numeric,
      set.text('Price of a litre', 'Prijs per liter', 'Preis pro Liter', 'Cena za litr'),
      { Numbers: 4, Decimals: 2, Storage: buffers.pricePerLitre, DisplayFromStorage: buffers.pricePerLitre },
    ),
    set.entry(kinds.NumericOperation, 0, {
      Operation: NumericOperationType.Multiply,
      Source1: buffers.litres,
      Source2: buffers.pricePerLitre,
      Destination: buffers.amountPaid,
    }),
    set.entry(kinds.CompareAndJump, 0, {
      Source: buffers.amountPaid,
      CompareMethod: NumericCompareType.GreaterThan,
      CompareValue: 100,
      TrueQP: { ...receipt },
    }),
    set.entry(kinds.Convert, 0, { Source: buffers.amountPaid, Destination: buffers.amountText }),
    set.entry(kinds.SendTextMessage, 0, {
      SendMethod: TextMessageSendType.Immediately,
      MessagePart: [
        {
          Order: 1,
          TextFix: set.text('Paid for fuel: ', 'Getankt voor: ', 'Getankt für: ', 'Zapłacono za paliwo: '),
        },
        { Order: 2, TextBuffer: buffers.amountText },
      ],
    }),
    set.entry(kinds.SetNextQP, 0, {
      NextQpActionId: { ActionID: drivingActionId, ActionType: ActionType.Activity },
    }),
  ]);
}

/** A driver who has to drive on can leave the path at once. */
export function rest(set: InstructionSetWriter): number {
  // A path of a single entry that cancels the current path. Unlike the end of the fuel path, it
  // names no action to follow.
  const goOn = set.path(set.entry(kinds.SetNextQP, 0, { CancelCurrentQp: true }));
  // Only the guarded car park leads here. The type allows more than one scan.
  const ticket = set.path(
    set.entry(
      kinds.ScanNFC,
      set.text(
        'Hold the parking ticket to the device',
        'Houd het parkeerticket tegen het toestel',
        'Halte das Parkticket an das Gerät',
        'Przyłóż bilet parkingowy do urządzenia',
      ),
      { Type: NfcScanType.MultipleScans },
    ),
  );
  // The trip is paused before the first question, so the pause does not wait for an answer. The
  // guarded car park goes through the ticket scan and the roadside straight on to the time.
  // Driving on cancels the path, so the time is not asked. The time may stay empty; otherwise it
  // has the form HH.mm, such as 14.30.
  return set.pathOfAction([
    set.entry(kinds.PauseTrip),
    set.entry(
      kinds.Choice,
      set.text('Where do you rest?', 'Waar rust je?', 'Wo machst du Pause?', 'Gdzie odpoczywasz?'),
      {
        Choice: [
          {
            TextID: set.text(
              'Guarded car park',
              'Bewaakte parkeerplaats',
              'Bewachter Parkplatz',
              'Parking strzeżony',
            ),
            ISRef: { ...ticket },
          },
          { TextID: set.text('Roadside', 'Langs de weg', 'An der Straße', 'Przy drodze') },
          {
            TextID: set.text(
              'I have to drive on',
              'Ik moet doorrijden',
              'Ich muss weiterfahren',
              'Muszę jechać dalej',
            ),
            ISRef: { ...goOn },
          },
        ],
      },
    ),
    set.entry(kinds.DateTime, set.text('Until when?', 'Tot wanneer?', 'Bis wann?', 'Do kiedy?'), {
      CanBeEmpty: true,
      ProposeTimeInAct: true,
      Mask: { TextID: 0, RegEx: 'HH.mm' },
    }),
  ]);
}

/** Asks for a description of the damage and a picture. */
export function damage(set: InstructionSetWriter): number {
  // Neither option refers to a side path, so the vehicle and the load get the same questions. No
  // answer goes into a buffer, so other paths cannot read them there. Zero is allowed for the
  // minutes, because damage need not cost time.
  return set.pathOfAction([
    set.entry(
      kinds.Choice,
      set.text('What is damaged?', 'Wat is er beschadigd?', 'Was ist beschädigt?', 'Co jest uszkodzone?'),
      {
        Choice: [
          { TextID: set.text('The vehicle', 'Het voertuig', 'Das Fahrzeug', 'Pojazd') },
          { TextID: set.text('The load', 'De lading', 'Die Ladung', 'Ładunek') },
        ],
      },
    ),
    set.entry(
      kinds.AlphaNumeric,
      set.text('What happened?', 'Wat is er gebeurd?', 'Was ist passiert?', 'Co się stało?'),
    ),
    set.entry(
      kinds.SetDocPicture,
      set.text('Take a picture of it', 'Maak er een foto van', 'Fotografiere es', 'Zrób zdjęcie'),
    ),
    set.entry(
      kinds.Numeric,
      set.text(
        'How many minutes did it cost?',
        'Hoeveel minuten kostte het?',
        'Wie viele Minuten hat es gekostet?',
        'Ile minut to zajęło?',
      ),
      { Numbers: 3, CanBeZero: true },
    ),
  ]);
}

/**
 * Asks a single question. The options have no side path and no buffer, so the path ends after any
 * of them and only the answer itself tells the reason.
 */
export function waiting(set: InstructionSetWriter): number {
  return set.pathOfAction([
    set.entry(
      kinds.Choice,
      set.text('What are you waiting for?', 'Waar wacht je op?', 'Worauf wartest du?', 'Na co czekasz?'),
      {
        Choice: [
          { TextID: set.text('A free dock', 'Een vrij dock', 'Eine freie Rampe', 'Wolna rampa') },
          { TextID: set.text('Papers', 'Papieren', 'Papiere', 'Dokumenty') },
          { TextID: set.text('Traffic', 'Verkeer', 'Verkehr', 'Ruch drogowy') },
        ],
      },
    ),
  ]);
}
