/*
 * Compares the arrival and the reading of a large generated instruction set with the least work
 * that could give the same result. The set is built as XML and packed once when the module loads;
 * arrive then sends it through the app's decoder, parser and store. The rows that this leaves in
 * the tables are read back and serve as input for the bare inserts and queries, so a first arrival
 * must come before everything else. For the heap the module starts itself again as a worker, which
 * takes the branch near the end and posts one number back.
 */
import { DatabaseSync, type SQLInputValue } from 'node:sqlite';
import { getHeapStatistics } from 'node:v8';
import { isMainThread, parentPort, Worker, workerData } from 'node:worker_threads';
import { deflateSync } from 'node:zlib';
import { InstructionType, QuestionPathType } from 'questionpath';
import { parseXml } from '@/core/xml/parseXml';
import { InstructionSetXmlParser } from '@/instructionset/arrival/InstructionSetXmlParser';
import { InstructionsetResponseDecoder } from '@/instructionset/arrival/InstructionsetResponseDecoder';
import { supportedLanguageCodes } from '@/instructionset/store/languageTable';
import { QuestionPathDAL } from '@/instructionset/store/QuestionPathDAL';
import { QuestionPathDbHelper } from '@/instructionset/store/QuestionPathDbHelper';
import { questionPathSchema } from '@/instructionset/store/questionPathSchema';
import { inflateBase64 } from '@/platform/files/compression';

const entryCount = 5000;
const pathCount = 1000;
const textCount = 3000;
const languageCount = 12;
/**
 * The id follows directly after those of the ordinary paths, which run from 1 to 1,000, so the two
 * cannot clash.
 */
const longPath = { id: pathCount + 1, entries: 50 };
const heapLimit = 256;

/**
 * Computed while the module loads, in the main thread and again in the worker, so the constants
 * that largeSet uses must stand above this line.
 */
const packed = deflateSync(largeSet()).toString('base64');

/** The time for storing a large instruction set, and for reading a path from the database. */
export async function benchInstructionSet(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const store = await openStore();
  // Fills the tables for readRows and also lets the code warm up before anything is timed.
  await arrive(store);
  const tables = readRows(store);

  // In turns, because the load of the machine changes.
  const [arrival, bareArrival] = await compare(
    7,
    () => arrive(store),
    async () => insertBare(await tables),
  );

  // A database of its own for the reading, filled with the same rows as the store. Its statements
  // are prepared once, outside the measured time.
  const bare = insertBare(await tables);
  const readBare = bareQueries(bare);
  const [reading, bareReading] = await compare(
    300,
    async () => {
      const path = await store.getQuestionPathById(longPath.id, QuestionPathType.PlyxQuestionPath);
      if (path?.entries.length !== longPath.entries) throw new Error('The path is not whole');
    },
    async () => {
      // Both sides check the number of entries, so that a query that finds too little cannot pass
      // as a fast one.
      if (readBare() !== longPath.entries) throw new Error('The path is not whole');
    },
  );

  return [
    {
      name: 'A set of 5,000 entries and 3,000 texts in 12 languages arrives, to the bare work',
      ratio: arrival / bareArrival,
      limit: 2.5,
    },
    { name: 'Heap while it arrives, to 256 MB', ratio: await heapOfArrival(), limit: 1 },
    { name: 'Loading a path of 50 entries, to the bare queries', ratio: reading / bareReading, limit: 3 },
  ];
}

async function openStore(): Promise<QuestionPathDAL> {
  const db = new QuestionPathDbHelper();
  await db.initDb();
  return new QuestionPathDAL(db);
}

/**
 * Unpacks, parses and stores the set as one step. A set that is not stored throws, because a
 * failed arrival would otherwise count as a quick one. The optional callback goes to the parser,
 * and only the heap measurement passes one.
 */
async function arrive(store: QuestionPathDAL, beforeStore?: () => void): Promise<void> {
  const xml = await InstructionsetResponseDecoder.decodeIs(1, packed);
  const isStored = await new InstructionSetXmlParser(store).parseIsFromString(
    xml ?? '',
    undefined,
    beforeStore,
  );
  if (!isStored) throw new Error('The set was not stored');
}

/** The medians of both in milliseconds. */
async function compare(
  times: number,
  ours: () => Promise<unknown>,
  bare: () => Promise<unknown>,
): Promise<[number, number]> {
  const taken: [number[], number[]] = [[], []];
  for (let time = 0; time < times; time += 1) {
    // Each round runs both kinds of work one after the other, so a slow spell of the machine falls
    // on both and largely cancels out in the ratio.
    for (const [index, work] of [ours, bare].entries()) {
      const start = performance.now();
      await work();
      taken[index]!.push(performance.now() - start);
    }
  }
  // The numeric comparison is needed because sort without one compares as text. With 7 rounds the
  // index is 7 >> 1 = 3, the fourth of seven; with 300 it is 150, the upper of the two middle
  // values.
  const [first, second] = taken.map((each) => each.sort((one, other) => one - other)[times >> 1]!);
  return [first!, second!];
}

/** The number of rows in each table. With other numbers the result does not count. */
const rowsOfTables: Record<string, number> = {
  IS_Info: 1,
  IS_Text: textCount * languageCount,
  IS_Action: 1,
  IS_Entry: entryCount,
  IS_EntryDetail: 0,
  IS_ChoiceDetail: (entryCount / 4) * 3,
  IS_QuestionPath: pathCount * 5 + longPath.entries,
};

/**
 * The rows of one table as plain arrays. The values of a row stand in the order of columns, since
 * insertBare binds them by position.
 */
interface Table {
  name: string;
  columns: string[];
  rows: SQLInputValue[][];
}

async function readRows(store: QuestionPathDAL): Promise<Table[]> {
  const tables: Table[] = [];
  for (const name of Object.keys(rowsOfTables)) {
    const { rows } = await store.db.executeQuery(`SELECT * FROM ${name}`);
    const all = Array.from({ length: rows.length }, (_, index) => rows.item(index));
    const columns = Object.keys(all[0] ?? {});
    // An expected count of 0 is falsy, so such a table is read without this check. For the others
    // the count must match exactly: IS_ChoiceDetail needs 5,000 / 4 * 3 = 3,750 rows, as every
    // fourth entry is a choice with three options.
    if (rowsOfTables[name] && all.length !== rowsOfTables[name])
      throw new Error(`${name} has ${all.length} rows`);
    tables.push({ name, columns, rows: all.map((row) => columns.map((column) => row[column]!)) });
  }
  return tables;
}

/** Inflates and parses the same text with the same parser, and inserts the same rows in one transaction. */
function insertBare(tables: readonly Table[]): DatabaseSync {
  // The parsed result is dropped, because only the time for it matters here.
  parseXml(inflateBase64(packed));
  // Every call starts with an empty database in memory, so no old rows have to be deleted first.
  // The caller may keep the database for queries.
  const database = new DatabaseSync(':memory:');
  for (const statement of questionPathSchema.upgrades.to_latest_version) database.exec(String(statement));
  database.exec('BEGIN');
  for (const { name, columns, rows } of tables) {
    // The brackets are needed for column names that are SQL keywords, such as Index.
    const names = columns.map((column) => `[${column}]`).join(',');
    const insert = database.prepare(
      `INSERT INTO ${name} (${names}) VALUES (${columns.map(() => '?').join(',')})`,
    );
    for (const row of rows) insert.run(...row);
  }
  database.exec('COMMIT');
  return database;
}

function bareQueries(database: DatabaseSync): () => number {
  const references = database.prepare(
    'SELECT * FROM IS_QuestionPath WHERE QuestionPathId = ? AND QuestionPathType = ? ORDER BY [Index]',
  );
  // The statement has one placeholder for each of the 50 entries, so it fits the long path only.
  // That path refers to the entries 1 to 50, all different, and therefore IN finds 50 rows.
  const ofEntries = (table: string) =>
    database.prepare(
      `SELECT * FROM ${table} WHERE EntryId IN (${Array(longPath.entries).fill('?').join(',')}) ORDER BY EntryId`,
    );
  const queries = ['IS_EntryDetail', 'IS_Entry', 'IS_ChoiceDetail'].map(ofEntries);
  return () => {
    const ids = references
      .all(longPath.id, QuestionPathType.PlyxQuestionPath)
      .map((row) => row.InstructionId as number);
    // All three queries run, but only the result of the second, IS_Entry, is counted. The order of
    // the table names above decides which one that is.
    const [, entries] = queries.map((query) => query.all(...ids));
    return entries!.length;
  };
}

/** Stores the set in a thread whose memory is limited. */
function heapOfArrival(): Promise<number> {
  return new Promise((resolve, reject) => {
    const worker = new Worker(new URL(import.meta.url), {
      workerData: 'arrive',
      resourceLimits: { maxOldGenerationSizeMb: heapLimit },
    });
    // The result is a share of the limit: 128 MB would give 0.5.
    worker.once('message', (bytes: number) => resolve(bytes / (heapLimit * 1024 * 1024)));
    // Running out of memory is a result and not a failure of the benchmark: infinity is above any
    // limit. Other errors reject.
    worker.once('error', (error: NodeJS.ErrnoException) =>
      error.code === 'ERR_WORKER_OUT_OF_MEMORY' ? resolve(Number.POSITIVE_INFINITY) : reject(error),
    );
  });
}

// Runs only in the worker that heapOfArrival starts. Both conditions are needed, since the main
// thread loads the same module and another worker could import it.
if (!isMainThread && workerData === 'arrive') {
  const store = await openStore();
  let most = 0;
  // Keeps the larger of the samples taken. One comes from the callback that arrive hands to the
  // parser and one from the call after the arrival, so the posted number is never below the heap
  // size at the end.
  const look = () => {
    most = Math.max(most, getHeapStatistics().total_heap_size);
  };
  await arrive(store, look);
  look();
  parentPort?.postMessage(most);
}

/** A set as large as those of the largest customers, with the kinds of entries that they use most. */
function largeSet(): string {
  const { AlphaNumeric, Numeric, Choice, CompareAndJump, LoadQuestionPath } = InstructionType;
  const buffer = (name: string, index: number) =>
    `<${name}><Index>${index}</Index><Buffer>string</Buffer></${name}>`;
  const lead = (name: string, path: number) =>
    `<${name}><Instruction>${LoadQuestionPath}</Instruction><ID>${path}</ID></${name}>`;
  const kinds: ((id: number) => [InstructionType, string])[] = [
    (id) => [
      Choice,
      [0, 1, 2]
        .map(
          (option) =>
            `<Choice><TextID>${1 + ((id + option) % textCount)}</TextID>${lead('ISRef', 1 + (id % pathCount))}</Choice>`,
        )
        .join(''),
    ],
    (id) => [
      AlphaNumeric,
      `<Mask><TextID>5</TextID><RegEx>[A-Z]{3}</RegEx></Mask><CanBeEmpty>true</CanBeEmpty>${buffer('Storage', id % 50)}`,
    ],
    (id) => [
      Numeric,
      `<Numbers>5</Numbers><CanBeZero>true</CanBeZero>${buffer('DisplayFromStorage', id % 50)}`,
    ],
    (id) => [
      CompareAndJump,
      `<CompareMethod>1</CompareMethod><CompareValue>2</CompareValue>${buffer('Source', id % 50)}${lead('TrueQP', 1 + (id % pathCount))}`,
    ],
  ];
  // The kinds take turns, so the entries 1, 5, 9 and so on are choices. Ids start at 1 while the
  // index starts at 0, which is why each id is the index plus one.
  const entries = Array.from({ length: entryCount }, (_, index) => {
    const [kind, properties] = kinds[index % kinds.length]!(index + 1);
    return `<Entry ID="${index + 1}"><Instruction>${kind}</Instruction><TextID>${1 + (index % textCount)}</TextID>${properties}</Entry>`;
  });
  const references = (first: number, count: number) =>
    Array.from({ length: count }, (_, index) => {
      // The remainder keeps the id between 1 and 5,000. The kind must be derived as it is for the
      // entries: entry 6 has index 5, and 5 % 4 = 1 makes it AlphaNumeric in both places.
      const id = 1 + ((first + index) % entryCount);
      return `<R><Instruction>${kinds[(id - 1) % kinds.length]!(id)[0]}</Instruction><ID>${id}</ID></R>`;
    }).join('');
  // Path 1 refers to the entries 1 to 5 and path 1,000 to 4,996 to 5,000, so these paths together
  // use each entry once. The long path then shares its 50 entries with the first ten of them.
  const paths = Array.from(
    { length: pathCount },
    (_, index) => `<QuestionPath ID="${index + 1}">${references(index * 5, 5)}</QuestionPath>`,
  );
  paths.push(
    `<KrPlyxQuestionPath ID="${longPath.id}">${references(0, longPath.entries)}</KrPlyxQuestionPath>`,
  );
  const languages = supportedLanguageCodes.slice(1, 1 + languageCount).map(([code]) => {
    const texts = Array.from(
      { length: textCount },
      (_, index) => `<Text ID="${index + 1}">What the driver reads in question ${index + 1} (${code})</Text>`,
    );
    return `<Language Code="${code}">${texts.join('')}</Language>`;
  });
  const menu = `<Menu><ActionID>1001</ActionID><TextID>1</TextID><ID>${longPath.id}</ID></Menu>`;
  return `<?xml version="1.0" encoding="utf-8"?><IS><InstructionSetInfo><Version>1</Version></InstructionSetInfo>
    <Languages>${languages.join('')}</Languages><Menus>${menu}</Menus>
    <QuestionPaths>${paths.join('')}</QuestionPaths><Entries>${entries.join('')}</Entries></IS>`;
}
