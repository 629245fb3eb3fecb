/*
 * Writes the question paths for work at a customer into the given instruction set. The workflows
 * return the id of their path, while the helpers return references or text ids for use inside
 * other entries. An entry can refer only to something that already has an id, so inner paths are
 * written before the entries that lead to them. Ids follow from the order of the calls, so moving
 * a call renumbers what comes after it. Steps hand values to each other through the shared
 * `buffers`, and planned work adds a landing page to its path.
 */
import {
  ActionType,
  InstructionType,
  KeyboardType,
  LandingPageLinkType,
  NumericCompareType,
  PlanningColumnIdType,
  PlanningLevelType,
  ReportType,
  ReportTypeInstruction,
  SelectMethodType,
} from 'questionpath';
import { buffers } from './buffers';
import type { InstructionSetWriter, Properties, Reference } from './InstructionSetWriter';
import { no, yes } from './shift';

const kinds = InstructionType;
const { LandingPagePlace } = LandingPageLinkType;
/**
 * Spread into the options of the landing page, and directly into its documents, pictures and
 * signature.
 */
const onEveryLevel = {
  ShowOnPlanning: {
    ShowOnTripLevel: true,
    ShowOnPlaceLevel: true,
    ShowOnJobLevel: true,
    ShowOnProductLevel: true,
  },
};

/** Loading without a planned order. The driver enters himself what he loads. */
export function loading(set: InstructionSetWriter): number {
  // Each call writes a new path. Without a buffer the `Storage` element is left out altogether, so
  // the pallets are stored and the roll containers are not.
  const amountOf = (storage?: object) =>
    set.path(
      set.entry(kinds.Numeric, set.text('How many?', 'Hoeveel?', 'Wie viele?', 'Ile sztuk?'), {
        Numbers: 4,
        ...(storage && { Storage: storage as Properties }),
      }),
    );
  // The first two options keep the loop going, so that the driver can enter several kinds of
  // goods. The last one has neither a sub-path nor the flag, and ends the loop. The question about
  // the seal comes after it.
  return set.pathOfAction([
    ...orderNumber(set),
    set.entry(kinds.Choice, set.text('What do you load?', 'Wat laad je?', 'Was lädst du?', 'Co ładujesz?'), {
      RecursiveLoop: true,
      Choice: [
        {
          TextID: set.text('Pallets', 'Pallets', 'Paletten', 'Palety'),
          ISRef: { ...amountOf(buffers.palletsLoaded) },
          ExitRecursiveLoop: false,
        },
        {
          TextID: set.text('Roll containers', 'Rolcontainers', 'Rollcontainer', 'Wózki rolkowe'),
          ISRef: { ...amountOf() },
          ExitRecursiveLoop: false,
        },
        { TextID: set.text('That was all', 'Dat was alles', 'Das war alles', 'To wszystko') },
      ],
    }),
    set.entry(
      kinds.Choice,
      set.text(
        'Is the load sealed?',
        'Is de lading verzegeld?',
        'Ist die Ladung verplombt?',
        'Czy ładunek jest zaplombowany?',
      ),
      {
        Choice: [
          {
            TextID: yes(set),
            ISRef: {
              ...set.path(
                set.entry(
                  kinds.AlphaNumeric,
                  set.text('Number of the seal', 'Nummer van het zegel', 'Nummer der Plombe', 'Numer plomby'),
                  { Scan: true },
                ),
              ),
            },
          },
          { TextID: no(set) },
        ],
      },
    ),
  ]);
}

/** Unloading on a scheduled trip. The workflow does not know its orders. */
export function delivery(set: InstructionSetWriter): number {
  // Has no landing page and no step that finishes the planning, unlike the planned work below.
  return set.pathOfAction([
    set.entry(
      kinds.Numeric,
      set.text('Pallets delivered', 'Geleverde pallets', 'Gelieferte Paletten', 'Dostarczone palety'),
      { Numbers: 2 },
    ),
    set.entry(
      kinds.AlphaNumeric,
      set.text('Received by', 'Ontvangen door', 'Angenommen von', 'Odebrane przez'),
      {},
    ),
  ]);
}

/** A long order number starts with the number of the customer. The path separates the two and joins them again. */
function orderNumber(set: InstructionSetWriter): Reference[] {
  // The entries for strings take only the `Index` of a buffer, while those for numbers take the
  // whole reference with its type.
  const {
    orderNumber: order,
    orderLength,
    customerNumber,
    customerLength,
    numberOfCustomer,
    fullOrder,
  } = buffers;
  // For "12345678" the first copy takes "123", and the second starts at index 3, with the "4". The
  // length in the first copy and the value in `customerLength` must both be 3, or characters would
  // be lost or doubled when `AddString` joins the parts.
  const split = set.path(
    set.entry(kinds.CopyString, 0, {
      SourceIndex: order.Index,
      DestinationIndex: customerNumber.Index,
      StartIndexNum: 0,
      LengthNum: 3,
    }),
    set.entry(kinds.SetNumber, 0, { Value: 3, Destination: customerLength }),
    set.entry(kinds.CopyNumber, 0, { Source: orderLength, Destination: buffers.restOfOrder }),
    set.entry(kinds.CopyStringVar, 0, {
      SourceIndex: order.Index,
      DestinationIndex: numberOfCustomer.Index,
      StartIndexBuf: customerLength.Index,
      LengthBuf: buffers.restOfOrder.Index,
    }),
    set.entry(kinds.AddString, 0, {
      SourceIndex: customerNumber.Index,
      SourceIndex2: numberOfCustomer.Index,
      DestinationIndex: fullOrder.Index,
    }),
  );
  // The length must be stored before the comparison reads it. A number of eight characters jumps
  // to the split, while one of seven goes straight on. So does an empty answer, which is allowed
  // and has length 0. In those cases nothing here fills `fullOrder`.
  return [
    set.entry(
      kinds.AlphaNumeric,
      set.text('Order number', 'Ordernummer', 'Auftragsnummer', 'Numer zlecenia'),
      {
        Storage: order,
        Scan: true,
        Keyboard: KeyboardType.Numeric,
        CanBeEmpty: true,
      },
    ),
    set.entry(kinds.StringLen, 0, { SourceIndex: order.Index, Destination: orderLength }),
    set.entry(kinds.CompareAndJump, 0, {
      Source: orderLength,
      CompareMethod: NumericCompareType.GreaterThanOrEqualTo,
      CompareValue: 8,
      TrueQP: { ...split },
    }),
  ];
}

/** Leads to the planned work at the place. */
export function arrival(set: InstructionSetWriter, plannedActionId: number): number {
  // `plannedActionId` is the `ActionID` of an action in the menu, not the path id that the
  // functions here return. Both are plain numbers, so the compiler does not notice a mix-up.
  return set.pathOfAction([
    set.entry(
      kinds.AlphaNumeric,
      set.text('Number of the dock', 'Nummer van het dock', 'Nummer der Rampe', 'Numer rampy'),
      { CanBeEmpty: true },
    ),
    set.entry(kinds.SetNextQP, 0, {
      NextQpActionId: { ActionID: plannedActionId, ActionType: ActionType.Activity },
    }),
  ]);
}

/** Planned work at a place, order by order, with the forms of the landing page. */
export function plannedWork(set: InstructionSetWriter, isLoading: boolean): number {
  // Kept in a constant because the selection step needs its id. With 2 in the buffer, jobs with
  // order 2 or 3 match and a job with order 1 does not. The number of jobs found goes to
  // `jobCount`, which a later step copies to the planning.
  const loadJobs = set.entry(kinds.LTC, 0, {
    Level: PlanningLevelType.Job,
    ParentLevel: PlanningLevelType.Place,
    SearchArguments: {
      ColumnID: PlanningColumnIdType.Order,
      // The buffer is on the left side.
      Compare: NumericCompareType.LessThanOrEqualTo,
      Storage: buffers.placeStatus,
    },
    ResultCountStore: buffers.jobCount,
  });
  // The wording of this question is all that `isLoading` changes. The answer belongs to a product,
  // and zero is allowed for a product of which nothing was moved.
  const amount = set.path(
    set.entry(
      kinds.Numeric,
      isLoading
        ? set.text(
            'How many did you load?',
            'Hoeveel heb je geladen?',
            'Wie viele hast du geladen?',
            'Ile załadowano?',
          )
        : set.text(
            'How many did you unload?',
            'Hoeveel heb je gelost?',
            'Wie viele hast du entladen?',
            'Ile rozładowano?',
          ),
      { Numbers: 4, CanBeZero: true, PlanningEntry: PlanningLevelType.Product },
    ),
  );
  // The middle of three nested levels: the step that picks an order leads here, and each picked
  // product leads to `amount`. They are therefore written from the inside out.
  const everyProduct = set.path(
    set.entry(
      kinds.SetProduct,
      set.text('Which product?', 'Welk product?', 'Welches Produkt?', 'Który produkt?'),
      {
        RecursiveLoop: true,
        ISRef: { ...amount },
        Planning: 2,
      },
    ),
  );
  // Used twice: when an order is selected in the steps, and when one is selected on the landing
  // page. A change here shows in both places.
  const checked = set.path(
    set.entry(
      kinds.AlphaNumeric,
      set.text(
        'Remarks on this order',
        'Opmerkingen bij deze order',
        'Bemerkungen zu diesem Auftrag',
        'Uwagi do zlecenia',
      ),
      { CanBeEmpty: true },
    ),
  );
  // Connects a step to the forms on the landing page of the place.
  const linked = { Planning: LandingPagePlace };
  // These forms require at least one answer, so a question first asks whether there is any.
  const ifAny = (question: number, form: Reference) =>
    set.entry(kinds.Choice, question, {
      Choice: [{ TextID: yes(set), ISRef: { ...set.path(form) } }, { TextID: no(set) }],
    });
  // The steps run in the order of this list, not of their ids: `loadJobs` was written earlier but
  // comes second. It must stay ahead of the selection that refers to its list. The job count is
  // copied to the planning before the last step finishes the place.
  const steps = [
    set.entry(kinds.CopyPlanningToBuffer, 0, {
      PlanningLevel: PlanningLevelType.Place,
      ColumnID: PlanningColumnIdType.Display,
      Destination: buffers.placeName,
    }),
    loadJobs,
    set.entry(
      kinds.STC,
      set.text(
        'Which order do you begin with?',
        'Met welke order begin je?',
        'Mit welchem Auftrag beginnst du?',
        'Od którego zlecenia zaczynasz?',
      ),
      { LTCRef: loadJobs.ID, OnSelectionQPRef: { ...checked }, CheckOffTemporary: true },
    ),
    set.entry(kinds.STCRecursive),
    set.entry(kinds.VariableList),
    set.entry(kinds.SetJob, set.text('Which order?', 'Welke order?', 'Welcher Auftrag?', 'Które zlecenie?'), {
      RecursiveLoop: true,
      ISRef: { ...everyProduct },
      Planning: 3,
    }),
    set.entry(
      kinds.SetScan,
      set.text('Scan the goods', 'Scan de goederen', 'Scanne die Ware', 'Zeskanuj towar'),
      linked,
    ),
    set.entry(
      kinds.SetPallet,
      set.text('Count the pallets', 'Tel de pallets', 'Zähle die Paletten', 'Policz palety'),
      linked,
    ),
    ifAny(
      set.text(
        'Did anything go wrong?',
        'Is er iets misgegaan?',
        'Ist etwas schiefgegangen?',
        'Czy coś poszło nie tak?',
      ),
      set.entry(
        kinds.SetProblem,
        set.text('Were there problems?', 'Waren er problemen?', 'Gab es Probleme?', 'Czy były problemy?'),
        linked,
      ),
    ),
    ifAny(
      set.text(
        'Is there more to report?',
        'Is er nog meer te melden?',
        'Gibt es noch etwas zu melden?',
        'Czy jest coś jeszcze do zgłoszenia?',
      ),
      set.entry(
        kinds.SetExtraInfo,
        set.text(
          'Anything to add?',
          'Nog iets toe te voegen?',
          'Möchtest du etwas ergänzen?',
          'Chcesz coś dodać?',
        ),
        linked,
      ),
    ),
    set.entry(
      kinds.SetDocument,
      set.text(
        'Scan the waybill',
        'Scan de vrachtbrief',
        'Scanne den Frachtbrief',
        'Zeskanuj list przewozowy',
      ),
      linked,
    ),
    set.entry(
      kinds.SetPicture,
      set.text(
        'Photograph the load',
        'Fotografeer de lading',
        'Fotografiere die Ladung',
        'Sfotografuj ładunek',
      ),
      linked,
    ),
    set.entry(
      kinds.SetHyperlink,
      set.text('Read the house rules', 'Lees de huisregels', 'Lies die Hausordnung', 'Przeczytaj regulamin'),
      {
        ...linked,
        SelectMethod: SelectMethodType.Optional,
      },
    ),
    set.entry(
      kinds.SetShare,
      set.text('Hand on the address', 'Geef het adres door', 'Gib die Adresse weiter', 'Przekaż adres'),
      {
        ...linked,
        SelectMethod: SelectMethodType.Optional,
      },
    ),
    set.entry(kinds.SetSignature, letSign(set), linked),
    set.entry(kinds.CopyBufferToPlanning, 0, {
      Source: buffers.jobCount,
      PlanningLevel: PlanningLevelType.Place,
      ColumnID: PlanningColumnIdType.StatusQp,
    }),
    set.entry(kinds.FinishPlanning, 0, {
      PlanningLevel: PlanningLevelType.Place,
      FinishCurrentSelected: true,
    }),
  ];
  // The landing page is an argument, so its paths are written first and get lower ids than the
  // path of the action itself.
  return set.pathOfAction(steps, landingPage(set, checked));
}

/** A short planned stop with a number and a signature. */
export function emptyCrates(set: InstructionSetWriter): number {
  // There are no orders to choose from here, so the questions are followed directly by the step
  // that finishes the place. Zero crates is a valid answer.
  const steps = [
    set.entry(
      kinds.Numeric,
      set.text('How many crates?', 'Hoeveel kratten?', 'Wie viele Kisten?', 'Ile skrzynek?'),
      {
        Numbers: 3,
        CanBeZero: true,
      },
    ),
    set.entry(kinds.SetSignature, letSign(set), { Planning: LandingPagePlace }),
    set.entry(kinds.FinishPlanning, 0, {
      PlanningLevel: PlanningLevelType.Place,
      FinishCurrentSelected: true,
    }),
  ];
  // The landing page needs a path for a selected item. This one is empty, so a selection asks
  // nothing further.
  return set.pathOfAction(steps, landingPage(set, set.path()));
}

const letSign = (set: InstructionSetWriter) =>
  set.text(
    'Let the customer sign',
    'Laat de klant tekenen',
    'Lass den Kunden unterschreiben',
    'Poproś klienta o podpis',
  );

/** The landing page starts with the entry that has the lowest id. */
export function landingPage(set: InstructionSetWriter, onSelect: Reference): Reference[] {
  // An optional text field in a path of its own. Each call writes a new entry, so options with the
  // same label still have separate answers. The role tells what the text means in the report.
  const comment = (text: number, role = ReportTypeInstruction.Default) =>
    set.path(set.entry(kinds.AlphaNumeric, text, { CanBeEmpty: true, ReportTypeInstruction: role }));
  // One text id labels the remarks in all the forms below, including the signature.
  const remarks = set.text('Remarks', 'Opmerkingen', 'Bemerkungen', 'Uwagi');
  // The numbers of the options come in blocks: 1 to 3 for problems, 11 and 12 for extra
  // information, 21 and 22 for pallets, 31 and 32 for documents, and 41 to 47 for scans. A new
  // option must stay within its block to keep its number unique on the page. `more` comes last, so
  // it can replace the defaults.
  const option = (TextID: number, ChoiceDetailId: number, more: Properties): Properties => ({
    ChoiceDetailId,
    TextID,
    ...onEveryLevel,
    ...more,
  });

  // Must be written before the other entries of the page, because the page starts with the lowest
  // id. Even the remarks inside the problems would otherwise get a lower one: if this entry is 50,
  // those are 51 to 53 and the problems 54, with ids one apart.
  const page = set.entry(kinds.STC, set.text('At the customer', 'Bij de klant', 'Beim Kunden', 'U klienta'), {
    OnSelectionQPRef: { ...onSelect },
  });
  const problems = set.entry(kinds.Choice, set.text('Problems', 'Problemen', 'Probleme', 'Problemy'), {
    ReportType: ReportType.Anomaly,
    Choice: [
      set.text('Damaged goods', 'Beschadigde goederen', 'Beschädigte Ware', 'Uszkodzony towar'),
      set.text('Missing goods', 'Ontbrekende goederen', 'Fehlende Ware', 'Brakujący towar'),
      set.text('Waiting too long', 'Te lang wachten', 'Zu lange Wartezeit', 'Zbyt długie oczekiwanie'),
    ].map((text, index) =>
      option(text, 1 + index, { ISRef: { ...comment(remarks, ReportTypeInstruction.Amount) } }),
    ),
  });
  // The text of each option is also the label of the field behind it, so choosing the temperature
  // asks for the temperature.
  const extraInfo = set.entry(
    kinds.Choice,
    set.text('Extra information', 'Extra informatie', 'Weitere Angaben', 'Dodatkowe informacje'),
    {
      ReportType: ReportType.ExtraInfo,
      Choice: [
        set.text(
          'Temperature of the load',
          'Temperatuur van de lading',
          'Temperatur der Ladung',
          'Temperatura ładunku',
        ),
        set.text('Number of the dock', 'Nummer van het dock', 'Nummer der Rampe', 'Numer rampy'),
      ].map((text, index) =>
        option(text, 11 + index, { ISRef: { ...comment(text, ReportTypeInstruction.ExtraInfoText) } }),
      ),
    },
  );
  // Both amounts are asked for each kind of pallet, so the one that does not apply must be allowed
  // to be zero.
  const amountOf = (text: number, role: ReportTypeInstruction) =>
    set.entry(kinds.Numeric, text, { Numbers: 3, CanBeZero: true, ReportTypeInstruction: role });
  // Puts the extra questions ahead of the two amounts. Euro pallets have none, while special
  // pallets first ask for their kind and can be reported more than once.
  const counted = (...before: Reference[]) =>
    set.path(
      ...before,
      amountOf(set.text('Loaded', 'Geladen', 'Geladen', 'Załadowano'), ReportTypeInstruction.Loaded),
      amountOf(set.text('Unloaded', 'Gelost', 'Entladen', 'Rozładowano'), ReportTypeInstruction.Unloaded),
    );
  const pallets = set.entry(
    kinds.Choice,
    set.text('Pallet exchange', 'Palletruil', 'Palettentausch', 'Wymiana palet'),
    {
      ReportType: ReportType.Pallet,
      Choice: [
        option(set.text('Euro pallets', 'Europallets', 'Europaletten', 'Europalety'), 21, {
          ISRef: { ...counted() },
        }),
        option(set.text('Special pallets', 'Speciale pallets', 'Sonderpaletten', 'Palety specjalne'), 22, {
          AllowMultipleFeedbacks: true,
          ISRef: {
            ...counted(
              set.entry(
                kinds.AlphaNumeric,
                set.text('Kind of pallet', 'Soort pallet', 'Art der Palette', 'Rodzaj palety'),
              ),
            ),
          },
        }),
      ],
    },
  );
  // The kind is asked after the remarks. Its options have no sub-path, so the questions end with
  // that choice.
  const documentPath = set.path(
    set.entry(kinds.AlphaNumeric, remarks, { CanBeEmpty: true }),
    set.entry(
      kinds.Choice,
      set.text('Kind of document', 'Soort document', 'Art des Dokuments', 'Rodzaj dokumentu'),
      {
        ReportType: ReportType.DocScanner,
        Choice: [
          option(waybill(set), 31, {}),
          option(set.text('Delivery note', 'Pakbon', 'Lieferschein', 'Dowód dostawy'), 32, {}),
        ],
      },
    ),
  );
  const documents = set.entry(
    kinds.DocumentSession,
    set.text('Documents', 'Documenten', 'Dokumente', 'Dokumenty'),
    {
      ReportType: ReportType.DocScanner,
      ISRef: { ...documentPath },
      PlanningEntry: PlanningLevelType.Place,
      ...onEveryLevel,
    },
  );
  // The same kind of entry as the documents, but without a `ReportType` and without the question
  // about the kind.
  const pictures = set.entry(kinds.DocumentSession, set.text('Pictures', 'Foto’s', 'Bilder', 'Zdjęcia'), {
    ISRef: { ...comment(remarks) },
    PlanningEntry: PlanningLevelType.Place,
    ...onEveryLevel,
  });
  // Each pair holds a label and the role that marks the state. The number follows from the
  // position, so "Taken back", at index 5, has 46. A state inserted in the middle would renumber
  // those after it.
  const scan = set.entry(
    kinds.ScanState,
    set.text('Scanned goods', 'Gescande goederen', 'Gescannte Ware', 'Zeskanowany towar'),
    {
      Choice: [
        [set.text('Planned', 'Gepland', 'Geplant', 'Zaplanowane'), ReportTypeInstruction.ScanStatePlanned],
        [
          set.text('Not planned', 'Niet gepland', 'Nicht geplant', 'Niezaplanowane'),
          ReportTypeInstruction.ScanStateNew,
        ],
        [
          set.text('Typed by hand', 'Met de hand getypt', 'Von Hand eingegeben', 'Wpisane ręcznie'),
          ReportTypeInstruction.ScanStateManualScannedPlanned,
        ],
        [
          set.text(
            'Not planned, typed by hand',
            'Niet gepland, met de hand getypt',
            'Nicht geplant, von Hand eingegeben',
            'Niezaplanowane, wpisane ręcznie',
          ),
          ReportTypeInstruction.ScanStateManualScannedNew,
        ],
        [
          set.text('Checked off', 'Afgevinkt', 'Abgehakt', 'Odhaczone'),
          ReportTypeInstruction.ScanStatePlannedManualCheckOff,
        ],
        [
          set.text('Taken back', 'Teruggenomen', 'Zurückgenommen', 'Cofnięte'),
          ReportTypeInstruction.ScanStatePlannedNoCheckOff,
        ],
        [
          set.text('Removed again', 'Weer verwijderd', 'Wieder entfernt', 'Ponownie usunięte'),
          ReportTypeInstruction.ScanStateScannedNewRemoved,
        ],
      ].map(([text, role], index) =>
        option(text!, 41 + index, { ReportTypeInstruction: role, ISRef: { ...comment(remarks) } }),
      ),
    },
  );
  const signature = set.entry(
    kinds.Signature,
    set.text('Signature', 'Handtekening', 'Unterschrift', 'Podpis'),
    {
      ISRef: { ...signaturePath(set, remarks) },
      ...onEveryLevel,
    },
  );
  // The references are written in this order, with the entry that opens the page in front.
  return [page, problems, extraInfo, pallets, documents, pictures, scan, signature];
}

/** The form needs exactly these six entries in this order. */
function signaturePath(set: InstructionSetWriter, remarks: number): Reference {
  // The arguments are evaluated from left to right, so the ids rise in the same order as the
  // questions. The name is the only text field here without `CanBeEmpty`.
  return set.path(
    set.entry(
      kinds.AlphaNumeric,
      set.text('Name of the customer', 'Naam van de klant', 'Name des Kunden', 'Nazwisko klienta'),
    ),
    set.entry(
      kinds.AlphaNumeric,
      set.text('E-mail address', 'E-mailadres', 'E-Mail-Adresse', 'Adres e-mail'),
      {
        CanBeEmpty: true,
      },
    ),
    set.entry(
      kinds.Choice,
      set.text(
        'Is the customer there?',
        'Is de klant aanwezig?',
        'Ist der Kunde da?',
        'Czy klient jest obecny?',
      ),
      {
        ReportType: ReportType.YesNoChoice,
        Choice: [{ TextID: yes(set) }, { TextID: no(set) }],
      },
    ),
    set.entry(kinds.Choice, set.text('How did it go?', 'Hoe ging het?', 'Wie lief es?', 'Jak poszło?'), {
      ReportType: ReportType.Opinion,
      Choice: [
        { TextID: set.text('Well', 'Goed', 'Gut', 'Dobrze') },
        { TextID: set.text('Fairly well', 'Redelijk', 'Es ging', 'Średnio') },
        { TextID: set.text('Badly', 'Slecht', 'Schlecht', 'Źle') },
      ],
    }),
    set.entry(
      kinds.DocumentSession,
      set.text('Sign here', 'Teken hier', 'Hier unterschreiben', 'Podpisz tutaj'),
    ),
    set.entry(kinds.AlphaNumeric, remarks, { CanBeEmpty: true }),
  );
}

/**
 * Gives the id of the text. Repeated calls on one set return the same id, since the writer reuses
 * a text that it knows.
 */
export const waybill = (set: InstructionSetWriter) =>
  set.text('Waybill', 'Vrachtbrief', 'Frachtbrief', 'List przewozowy');
