import { Column_V2 } from './Column_V2';
import { EntryColumnUpdater } from './EntryColumnUpdater';

/** As `EntryColumnUpdater`, for a row that carries its version. */
export class EntryColumnUpdater_V2 extends EntryColumnUpdater {
  protected override readonly columns = Column_V2;
}
