import { type Answers, done } from '../server';
import { customers, dealers, dice, models, pick } from '../world';
import { cabTypes, driveModes, productSeries, profileOf } from './vehicles';

const items = (names: string[]) => names.map((name, at) => ({ code: String(at + 1).padStart(2, '0'), name }));
const emissions = ['国五', '国六'];
const namesOf = (profiles: { vProfileName: string }[]) => profiles.map(({ vProfileName }) => vProfileName);

/** Customers' trucks that report from the road. */
const roll = dice(61);
const vehicles = customers.map((customer, at) => {
  const model = pick(models, roll());
  const km = Math.round(20000 + roll() * 260000);
  const litresPerKm = 0.24 + Number(model.power) / 4000 + roll() * 0.06;
  return {
    dealer: pick(dealers, roll() ** 3).code,
    series: model.series,
    cab: profileOf(model).nProfile1Name,
    drive: model.drive,
    // Above 1, `pick` begins again with the first entry. So the 0.2 makes neither standard more common: it only changes
    // which trucks have it.
    emission: pick(emissions, roll() + 0.2),
    row: {
      carModelValue: model.name,
      chassisNum: `LZ${model.code.slice(2, 6)}${String(100000 + at * 7919).slice(-6)}`,
      ownerName: at % 9 ? customer.name : '',
      ownerPhone: at % 9 ? customer.phone : '',
      tripMileage: String(km),
      tripFuel: (km * litresPerKm).toFixed(1),
      // The phone shows this as litres per kilometre, whatever the name says.
      tripFuel100km: litresPerKm.toFixed(2),
      engineTypeValue: '恒川动力',
      engineModelValue: `HC13.${model.power}-60`,
      horsePowerValue: model.power,
      aftPitSpeed: pick(['3.700', '4.111', '4.625'], roll()),
      powerType: '柴油',
      bsx: pick(['瑞驰 RC12JS200', '瑞驰 RC16JS240A'], roll()),
    },
  };
});

function list(asked: Record<string, string | undefined>) {
  const wanted = vehicles.filter(
    ({ dealer, series, cab, drive, emission, row }) =>
      (!asked.searchCode || dealer === asked.searchCode) &&
      series === asked.strainName &&
      cab === asked.platformName &&
      drive === asked.driveName &&
      (!asked.dischargeName || emission === asked.dischargeName) &&
      (!asked.horsepower || row.horsePowerValue === asked.horsepower) &&
      (!asked.speedRatio || Number(row.aftPitSpeed) === Number(asked.speedRatio)),
  );
  return done({ vehicleList: wanted.map(({ row }) => row) });
}

export default {
  zuv: {
    '/BusinessOpport/GetDictForChooseCar': () =>
      done({
        seriesList: items(namesOf(productSeries)),
        cabList: items(namesOf(cabTypes)),
        driveTypeList: items(namesOf(driveModes)),
        emissionList: items(emissions),
      }),
    '/BusinessOpport/GetChooseCarDetailList': list,
  },
} satisfies Answers;
