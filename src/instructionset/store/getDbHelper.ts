import type { appConstants } from '@/core/constants/appConstants';
import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { platformOf } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import { getInstance, getInstanceStore } from './getInstance';
import { QuestionPathDAL } from './QuestionPathDAL';
import { QuestionPathDAL_V2 } from './QuestionPathDAL_V2';
import { QuestionPathDbHelper } from './QuestionPathDbHelper';
import { questionPathFiles } from './questionPathFiles';

type Generation = keyof typeof appConstants.versions;

let holder = getInstanceStore<QuestionPathDAL>();
let openGeneration: Generation | undefined;
let hasSignedOut = false;

// Within a session the generation stays as it was when the file was opened.
store.subscribe(() => {
  if (!store.getState().auth.selectedAppVersion) hasSignedOut = true;
});

/** The store of the instruction set, opened by whoever asks first. Nothing while no generation is chosen. */
export async function getDbHelper(): Promise<QuestionPathDAL | undefined> {
  const generation = store.getState().auth.selectedAppVersion;
  logger.debug(LogFeatures.QUESTIONPATH, 'questionPathActions | getDBHelper | selectedAppVersion');
  if (!generation) {
    logger.info(
      LogFeatures.QUESTIONPATH,
      'questionPathActions | getDBHelper | Not a valid selectedAppVersion',
    );
    return undefined;
  }
  if (openGeneration && hasSignedOut && generation !== openGeneration) {
    // The next driver works with the other generation. Whoever still holds the old store must let it go.
    holder = getInstanceStore();
    openGeneration = undefined;
    duties().stopQuestionPaths();
    duties().startQuestionPaths();
  }
  hasSignedOut = false;
  openGeneration ??= generation;
  const ofGeneration = openGeneration;
  return getInstance(holder, () => openStore(ofGeneration));
}

async function openStore(generation: Generation): Promise<QuestionPathDAL> {
  const own = holder;
  const db = new QuestionPathDbHelper();
  const isOpen = await db.initDb(questionPathFiles[generation]);
  const opened = platformOf(generation) === 'fleet' ? new QuestionPathDAL_V2(db) : new QuestionPathDAL(db);
  await opened.init();
  // Those who wait get a store that fails at every call, and the next one tries to open the file again.
  if (!isOpen && holder === own) holder = getInstanceStore();
  return opened;
}

/** Puts a store in the place of the one that would be opened, or, without one, forgets the open store. */
export function __setDbHelper(replacement?: QuestionPathDAL): void {
  holder = getInstanceStore();
  holder.current = replacement;
  openGeneration = replacement && store.getState().auth.selectedAppVersion;
}
