/** How far the arrival of an instruction set came. */
export enum InstructionsetUploadStatus {
  waitingForUpdate = 0,
  updateDone = 1,
  readFromFile = 2,
  storeToFile = 3,
  uncompress = 4,
  parsing = 5,
}
