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

// The platform of the store can only change after a sign-out.
store.subscribe(() => {
  if (!store.getState().auth.selectedAppVersion) hasSignedOut = true;
});

/** The store of the instruction set, which the first call opens. Undefined until the driver's platform is known. */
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
    // The next driver is on the other platform. Question paths hold the old store and are restarted.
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
  // This caller and those that wait with him get a store whose calls all fail. The next caller tries to open the file
  // again.
  if (!isOpen && holder === own) holder = getInstanceStore();
  return opened;
}

/** Replaces the store. Without a replacement, the next call opens the file again. */
export function __setDbHelper(replacement?: QuestionPathDAL): void {
  holder = getInstanceStore();
  holder.current = replacement;
  openGeneration = replacement && store.getState().auth.selectedAppVersion;
}
