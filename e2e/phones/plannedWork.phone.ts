import { mapStyle as styleOf } from '../../services/map/mapStyle';
import { boxTruck, planningReports } from '../support/plannedWork';
import { closingArrives, reportsOf } from '../support/reports';
import { playedPicture } from './native/pictures';
import { expect, test } from './test';

test('a driver fills in every kind of form at a planned place, and ends his shift', async ({
  phone,
  driver,
  services,
}) => {
  services.planning.plansByItself = true;
  await driver.beginsShift();
  await driver.taps('Go to Planning');

  await test.step('he starts the trip and its first place', async () => {
    await driver.taps('trip_40');
    await driver.taps('Trip sheet');
    await driver.sees('icon_file-download-done');
    await expect.poll(() => phone.shownFiles).toEqual(['Trip 40.pdf']);
    await driver.taps('Start Trip');
    await driver.taps('Start trip');
    await driver.taps('Places (0 / 3)');
    await driver.taps('Warehouse Ghent');
    await driver.taps('ButtonID');
    await driver.taps('Start activity');
    await driver.types('odoMeterEntry', '120510');
    await driver.taps('Confirm');
  });

  await test.step('goods and pallets', async () => {
    await driver.chooses('Which order do you begin with?', 'Order 51');
    await driver.goesOn('Remarks on this order');
    for (const [order, product] of Object.entries({ 'Order 51': 'FLOUR-25', 'Order 52': 'SUGAR-10' })) {
      await driver.chooses('Which order?', order);
      await driver.chooses('Which product?', product);
      await driver.answers('How many did you load?', '8');
    }
    await driver.taps('openScanner');
    await driver.taps('enterManually');
    await driver.types('manualBarcodeField', 'FLOUR-25');
    await driver.taps('dialogActionButton');
    await driver.taps('closeScanner');
    await driver.goesOn('Scan products');
    await driver.types('pallets_0_loaded', '3');
    await driver.goesOn('Count the pallets');
    await driver.chooses('Did anything go wrong?', 'Yes');
    await driver.chooses('Were there problems?', 'Damaged goods');
    await driver.goesOn('Were there problems?');
    await driver.chooses('Is there more to report?', 'No');
  });

  await test.step('papers, a picture and the signature, with a restart between them', async () => {
    await driver.chooses('Scan the waybill', 'Scan Page');
    await driver.taps('Waybill');
    await driver.sees('Waybill (1 page)');
    await driver.goesOn('Scan the waybill');
    phone.staysInCamera = phone.os === 'android';
    await driver.chooses('Photograph the load', 'Add picture');
    await driver.taps('Camera');
    if (phone.staysInCamera) {
      await expect.poll(() => phone.isCameraOpen).toBe(true);
      phone.endBehindCamera();
    }
    await driver.sees('thumbnail');
    await expect.poll(() => phone.isBusy).toBe(false);
    phone.updateApp();
    phone.open();
    await driver.sees('thumbnail');
    await driver.goesOn('Photograph the load');
    await driver.goesOn('Read the house rules');
    await driver.goesOn('Hand on the address');
    await driver.sees('Let the customer sign');
    phone.kill();
    phone.open();
    await driver.taps('signatureLink');
    await driver.taps('drawingSurface');
    await driver.taps('saveSignature');
    await driver.sees('Redo signature');
    await driver.goesOn('Let the customer sign');
    await driver.taps('Confirm');
    await closingArrives(services);
    const uploads = reportsOf(services).flatMap(({ body }) => (body as { images?: object[] }).images ?? []);
    expect(uploads).toMatchObject(Array(3).fill({ imageFile: playedPicture }));
  });

  const mapStyle = () => phone.screen.shown().find(([{ props }]) => props.mapStyle)?.[0].props.mapStyle;
  await test.step('without network the map shows the stops on bare land, until its style comes', async () => {
    services.switches.answerWith({ path: '/map/styles/', status: 200, body: styleOf('light', '{z}') });
    await driver.opensTab('PlanningModule');
    await driver.taps('trip_40');
    phone.setNetwork(false);
    await driver.taps('fab-View map');
    await driver.sees(/^pin_/);
    expect(mapStyle()).not.toContain('rivers');
    phone.setNetwork(true);
    await expect.poll(mapStyle).toContain('rivers');
    await driver.sees(/^pin_/);
    await driver.taps('fab-View details');
    await driver.taps('leftComponent');
  });

  await test.step('the office withdraws the other places, and he stops the trip in a dead spot', async () => {
    await driver.opensTab('PlanningModule');
    for (const place of [60, 65]) services.planning.withdrawPlace(boxTruck.id, place);
    await driver.taps('trip_40');
    await driver.sees('Places (1 / 1)');
    phone.setNetwork(false);
    await driver.taps('Stop Trip');
    await driver.taps('Stop trip');
    await driver.sees('Planned trips (1)');
    phone.kill();
    phone.open();
    await driver.opensTab('PlanningModule');
    await driver.sees('Planned trips (1)');
    await driver.taps(/^trip_/);
    await driver.taps('fab-View map');
    await expect.poll(mapStyle).toContain('rivers');
    await driver.taps('leftComponent');
    phone.setNetwork(true);
    // A report that was being sent when the app ended arrives twice.
    const statuses = () =>
      (planningReports(services) as { statuses?: { planningId: number; status: number }[] }[])
        .flatMap(({ statuses = [] }) => statuses)
        .map(({ planningId, status }) => `${planningId}: ${status}`);
    await expect.poll(() => [...new Set(statuses())]).toEqual(['40: 4', '50: 4', '50: 6', '40: 6']);
  });

  await test.step('after the sign-out nobody follows the vehicle', async () => {
    await driver.opensTab('DriverActivitiesModule');
    await driver.taps('userAvatar');
    await driver.taps('signout');
    await driver.answers('Odometer at the end of your shift', '120700');
    await driver.goesOn('200 kilometres');
    await driver.chooses('Do you leave the trailer here?', 'No');
    await driver.chooses('Do you hand in the key?', 'No');
    await driver.taps('Confirm');
    await driver.sees('signIn');
    await expect.poll(() => phone.tracking).toBeUndefined();
  });
});
