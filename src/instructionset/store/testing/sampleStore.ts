import { InstructionSetXmlParser } from '@/instructionset/arrival/InstructionSetXmlParser';
import { driverDay } from '~/services/instructionsets/driverDay';
import { QuestionPathDAL } from '../QuestionPathDAL';
import { QuestionPathDbHelper } from '../QuestionPathDbHelper';

/** A store with the sample set of a driver's day. `deleteDatabase('questionPath.db')` removes it. */
export async function openSampleStore(): Promise<QuestionPathDAL> {
  const db = new QuestionPathDbHelper();
  await db.initDb();
  const store = new QuestionPathDAL(db);
  await new InstructionSetXmlParser(store).parseIsFromString(driverDay());
  return store;
}
