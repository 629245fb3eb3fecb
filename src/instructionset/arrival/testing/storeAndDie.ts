import { QuestionPathDAL } from '@/instructionset/store/QuestionPathDAL';
import { QuestionPathDbHelper } from '@/instructionset/store/QuestionPathDbHelper';
import { driverDay } from '~/services/instructionsets/driverDay';
import { InstructionSetXmlParser } from '../InstructionSetXmlParser';
import { interruptAt } from './interruptAt';

/* Stores a new instruction set over an old one, and kills its own process at the statement whose number it is given. */
const db = new QuestionPathDbHelper();
await db.initDb();
const store = new QuestionPathDAL(db);
await new InstructionSetXmlParser(store).parseIsFromString(driverDay());
interruptAt(store, Number(process.argv[2]), () => {
  process.kill(process.pid, 'SIGKILL');
  return '';
});
await new InstructionSetXmlParser(store).parseIsFromString(driverDay().replace(/<Version>\d+/, '<Version>8'));
