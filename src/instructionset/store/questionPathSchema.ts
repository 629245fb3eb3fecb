import type { SchemaDescription } from '@/core/database/sqlResultUtils';

/** The tables in the order in which the parser fills them. */
const tables: Readonly<Record<string, string>> = {
  IS_Info: 'Version INTEGER, Company TEXT, Framework TEXT',
  IS_Text: 'LanguageId INTEGER, TextId INTEGER, Text TEXT',
  IS_Action: `ActionId INTEGER, ActionGroupId INTEGER, PlaceActionId INTEGER, TextId INTEGER,
    InstructionType INTEGER, LinkedPlyxRegistration INTEGER, QuestionPathId INTEGER, DisableInfo INTEGER,
    PlanningEntryCount INTEGER, QuestionPathType INTEGER, Confirmation INTEGER, CloseQpWhenDriving INTEGER,
    FixedActionId INTEGER, PlanningModule TEXT`,
  IS_AlternativePlannedLink: 'ActionId INTEGER, PlyxPlaceActionID INTEGER',
  IS_AlternativeText: 'RootTextId INTEGER, CalledFrom, TextId INTEGER',
  IS_Entry: `EntryId INTEGER, InstructionType INTEGER, TextId INTEGER, AutoSelect INTEGER, CanBeEmpty INTEGER,
    ShowOnTrip INTEGER, ShowOnPlace INTEGER, ShowOnJob INTEGER, ShowOnProduct INTEGER,
    PlaceAltTextId INTEGER, JobAltTextId INTEGER, ProductAltTextId INTEGER`,
  // TEXT, so that a value is read back as it was written: "1" does not become 1.
  IS_EntryDetail: 'EntryId INTEGER, PropertyType INTEGER, PropertyValue TEXT',
  IS_ChoiceDetail: `EntryId INTEGER, [Index] INTEGER, ExitRecursiveLoop INTEGER, ShowOnScreen INTEGER,
    ShowOnTrip INTEGER, ShowOnPlace INTEGER, ShowOnJob INTEGER, ShowOnProduct INTEGER, TextId INTEGER,
    InstructionType INTEGER, InstructionId INTEGER, ChoiceDetailId INTEGER, ShowIfBufferEmpty INTEGER,
    PropertyType INTEGER, PropertyValue INTEGER, ReportTypeInstruction INTEGER, AllowMultiple INTEGER`,
  IS_QuestionPath: `QuestionPathId INTEGER, QuestionPathType INTEGER, InstructionType INTEGER,
    InstructionId INTEGER, [Index] INTEGER`,
  IS_DocTypeAtWork: 'UniqueId INTEGER, TextId INTEGER, IsActive INTEGER',
};

/** No key is unique: a set may list an entry or an option twice, and two workflows may have the same version. */
function indexesWith(version: string): string[] {
  return [
    `CREATE INDEX TextsByLanguage ON IS_Text (LanguageId${version})`,
    `CREATE INDEX EntriesById ON IS_Entry (EntryId${version})`,
    `CREATE INDEX DetailsByEntry ON IS_EntryDetail (EntryId${version})`,
    `CREATE INDEX OptionsByEntry ON IS_ChoiceDetail (EntryId${version})`,
    `CREATE INDEX ReferencesByPath ON IS_QuestionPath (QuestionPathId${version})`,
  ];
}

/** "questionPath.db" has one instruction set at a time. */
export const questionPathSchema: SchemaDescription = {
  version: 1,
  upgrades: {
    to_latest_version: [
      ...Object.entries(tables).map(([table, columns]) => `CREATE TABLE ${table} (${columns})`),
      ...indexesWith(''),
    ],
  },
};

/** "questionPath_v2.db" has the sets of many workflows. */
export const questionPathSchema_V2: SchemaDescription = {
  version: 1,
  upgrades: {
    to_latest_version: [
      ...Object.entries(tables).map(([table, columns]) => {
        const version = table === 'IS_Info' ? '' : ', VersionId INTEGER';
        const workflow = table === 'IS_QuestionPath' ? ', QuestionPathIdRef INTEGER' : '';
        return `CREATE TABLE ${table} (${columns}${version}${workflow})`;
      }),
      'CREATE TABLE Workflow (WorkflowId TEXT, VersionId INTEGER, QuestionPathId INTEGER, LastRequestedTime INTEGER)',
      ...indexesWith(', VersionId'),
    ],
  },
};
