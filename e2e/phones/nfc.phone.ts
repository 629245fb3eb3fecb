import { expect, test } from './test';

test('an iPhone reads tags again after its sheet was closed, also when the next question comes at once', async ({
  phone,
  driver,
}) => {
  test.skip(phone.os !== 'ios', 'Android reads without a sheet');
  const opensSheet = () => expect.poll(() => phone.nfcSheet.isOpen).toBe(true);
  await driver.beginsShift();
  await driver.taps('Rest');
  await driver.chooses('Where do you rest?', 'Guarded car park');

  await test.step('he closes the sheet, and opens it anew', async () => {
    await opensSheet();
    phone.nfcSheet.close();
    await driver.taps('scanNfcTag');
    await opensSheet();
    phone.nfcSheet.holdTag('04A2F1');
    await driver.sees('nfcTag0');
  });

  await test.step('he goes back and comes again before the sheet is gone', async () => {
    await driver.taps('overviewActionButton');
    await driver.taps('Where do you rest?');
    await driver.chooses('Where do you rest?', 'Guarded car park');
    await opensSheet();
    phone.nfcSheet.holdTag('04B7C3');
    await driver.sees('04B7C3');
  });
});
