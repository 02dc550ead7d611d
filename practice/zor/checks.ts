/*
 * Answers the stock check screens in practice: it judges which vehicles stand too far from their
 * place, and lists, confirms, explains and counts them. `stock` picks the vehicles of a place,
 * `isAway` splits them, and the handlers turn the result into rows. The bills are built once, when
 * the module loads, from the vehicles away at that moment. Photo uploads, deletions and state
 * changes alter these bills in memory, and confirming a check fills `confirmed`, so later requests
 * see both. Asking for a vehicle's photos gives the client the bill's id, which uploading and
 * submitting need.
 */
import { keepPicture } from '../pictures';
import { type Answers, done, pageOf, refused } from '../server';
import { ago, type Dealer, dayAgo } from '../world';
import {
  compact,
  dealersIn,
  metres,
  monthDays,
  now,
  offices,
  outlets,
  type Place,
  type Point,
  placeOf,
  type Vehicle,
  vehicles,
  warehouses,
} from './story';

/**
 * In a stock check, a vehicle counts as away when it is further from its place than this, in metres. The `radius` of a
 * place is smaller: it holds for scans.
 */
export const checkRadius = 20000;
const kilometres = (one: Point, other: Point) => (metres(one, other) / 1000).toFixed(1);
/** Some vehicles have no box that tells where they are. Those of the bills, which are copies, all have one. */
const tells = (vehicle: Vehicle) => vehicles.indexOf(vehicle) % 17 !== 5;
/**
 * A vehicle without a box is never away, so the counts take it as normal. The limit itself is
 * still inside: 20000 metres is not away, 20001 is. The place must be set, since the distance is
 * measured from it.
 */
const isAway = (vehicle: Vehicle) => tells(vehicle) && metres(vehicle, vehicle.place!) > checkRadius;
export const whyAway = (vehicle: Vehicle) =>
  isAway(vehicle) ? `车辆距中心点${kilometres(vehicle, vehicle.place!)}公里，超出半径范围${checkRadius / 1000}KM` : '';
/**
 * Two empty strings stand for an unknown position. Handlers test the first one to leave out what
 * depends on it; a longitude of 0 passes that test, because "0" is a non-empty string.
 */
const position = (vehicle: Vehicle) => (tells(vehicle) ? [String(vehicle.lng), String(vehicle.lat)] : ['', '']);

/** The type of the check that covers a vehicle: at a dealer's its own kind, in a warehouse "04" for all kinds. */
export const typeOf = ({ place, kind }: Vehicle) => (place!.dealer ? kind : '04');
/** The vehicles that are checked at a place: all in a warehouse, those of one kind at a dealer's. */
const stock = (place: Place | undefined, type = '') =>
  vehicles.filter(
    (vehicle) => place && vehicle.place === place && !vehicle.sold && (!type || typeOf(vehicle) === type),
  );
const ofDealer = ({ id }: Pick<Dealer, 'id'>) =>
  outlets.filter(({ dealer }) => dealer?.id === id).flatMap((place) => stock(place));
/** Filters vehicles: all, those that are away, or the others. Each screen has its own codes for `all` and `away`. */
const filtered = (from: Vehicle[], flag: string, all: string, away: string) =>
  from.filter((vehicle) => flag === all || isAway(vehicle) === (flag === away));

/** When a place is checked. The second warehouse's time is over already. */
const period = (place?: Place) =>
  (place === warehouses[1] ? [dayAgo(40), dayAgo(20)] : monthDays()).map((day) => `${day} 00:00:00`);
/** The last of the warehouses is not checked this month. */
const isChecked = (place?: Place) => !!place && place !== warehouses.at(-1);
/**
 * All vehicles of one type at one place share this number. It is made from today's date, not from
 * the day a vehicle was found, so it changes with the month.
 */
export const checkBill = (vehicle: Vehicle) =>
  `PD${compact(dayAgo(0)).slice(0, 6)}${vehicle.place!.code}${typeOf(vehicle)}`;
/** When checks have been confirmed, by place and kind. */
const confirmed = new Map<string, string>();

/**
 * These objects go to the client unchanged, so renaming a field changes the answer. The position
 * is that of the photo, and the distance runs from there to the vehicle's place.
 */
interface Photo {
  IMGID: string;
  DTSTAMP: string;
  DCREATE: string;
  VLNG: string;
  VLAT: string;
  VWHDISTANCE: string;
}
/** The photos that explain why a vehicle was away. */
interface Bill {
  id: string;
  /** As it was found: the vehicle itself may have left its place since. */
  vehicle: Vehicle;
  /** "00": not submitted; "01": submitted; "02": approved; "03": sent back. */
  status: string;
  /** When the vehicle was found to be away. */
  found: string;
  photos: Photo[];
}
/**
 * Raised before use, so the first made-up photo gets 40101. The default of `id` is worked out only
 * when no id is passed, so an uploaded picture with its own id uses up no number.
 */
let photoId = 40100;
const photo = (vehicle: Vehicle, { lng, lat }: Point, at: string, id = String(++photoId)): Photo => ({
  IMGID: id,
  DTSTAMP: `${at}.000`,
  DCREATE: at,
  VLNG: String(lng),
  VLAT: String(lat),
  VWHDISTANCE: kilometres({ lng, lat }, vehicle.place!),
});
/** The first outlet always has a vehicle whose photos were sent back, so that everybody can practise this. */
export const sentBack = stock(outlets[0], '02').find(isAway)!;
const bills: Bill[] = vehicles
  .filter((vehicle) => vehicle.place && isAway(vehicle))
  .map((vehicle, at) => {
    // The five states repeat: bills 0 to 4 get 01, 00, 02, 03 and 01, and bill 5 starts over.
    // `sentBack` is recognised by identity, so this must look at the original vehicle and not at
    // the copy made below.
    const status = vehicle === sentBack ? '03' : ['01', '00', '02', '03', '01'][at % 5]!;
    const found = ago(1 + (at % 20), 9, at);
    // An unsubmitted bill starts without photos. Others get 3 at an even position and 2 at an odd
    // one, which leaves room for an upload below the limit of four.
    const count = status === '00' ? 0 : 3 - (at % 2);
    const photos = Array.from({ length: count }, () => photo(vehicle, vehicle, found));
    // The copy keeps the position as it was. It is not in `vehicles`, so `indexOf` gives -1, and
    // -1 % 17 is -1 and not 5: `tells` holds for it, as it did for the original.
    return { id: String(5200 + at), vehicle: { ...vehicle }, status, found, photos };
  });
/**
 * Gives undefined for a vehicle that was not away when the bills were made, even if it is away
 * now.
 */
const billOf = (vin: unknown) => bills.find(({ vehicle }) => vehicle.vin === vin);
const billWith = (id: unknown) => bills.find((bill) => bill.id === String(id));

/**
 * Both dates are included. They are compared as text, which works only while the year comes first
 * and the parts have a fixed width. The state must match exactly, whereas an empty type lets all
 * types through. A missing date finds nothing.
 */
const asked = ({ vCheckType, vBeginTime, vEndTime, vStatus }: Record<string, string>) =>
  bills.filter(
    ({ vehicle, status, found }) =>
      status === vStatus &&
      (!vCheckType || typeOf(vehicle) === vCheckType) &&
      found.slice(0, 10) >= vBeginTime! &&
      found.slice(0, 10) <= vEndTime!,
  );
/** The groups with their counts, without the empty ones. */
const counted = <T extends object>(groups: T[], countOf: (group: T) => number) =>
  groups.map((group) => ({ ...group, NCOUNT: countOf(group) })).filter(({ NCOUNT }) => NCOUNT);

/** The kinds of vehicles behind the categories of the statistics. */
const categories: Record<number, string> = { 1: '02', 2: '05', 3: '03' };
const ofCategory = (all: Vehicle[], category: '' | number) =>
  all.filter(({ kind }) => !category || kind === categories[category]);
const counts = (all: Vehicle[]) => {
  const away = all.filter(isAway).length;
  return { NTOTAL: all.length, NNORMAL: all.length - away, NNOTNORMAL: away, DUPDATE: dayAgo(0) };
};
/**
 * A kind without vehicles stays in the list with the value 0, so there are three slices even for
 * an empty stock.
 */
const slices = (all: Vehicle[]) =>
  [
    ['监控车', '02'],
    ['监管车', '05'],
    ['买断车', '03'],
  ].map(([name, kind]) => ({ name, value: all.filter((vehicle) => vehicle.kind === kind).length }));
const carCount = (all: Vehicle[]) => {
  const { NTOTAL, NNORMAL, NNOTNORMAL } = counts(all);
  const list = [
    { name: '正常', value: NNORMAL },
    { name: '异常', value: NNOTNORMAL },
  ];
  return { name: '车辆总数', value: NTOTAL, list };
};

export default {
  zor: {
    '/SysCommon/GetAllBranchListForCheck': ({ vBranchType }, { companyid }) =>
      done(
        null,
        outlets
          .filter(({ dealer, sells }) => dealer!.id === companyid && sells === (vBranchType === '1'))
          .map(({ id, code, name, dealer }) => ({
            BRANCHID: id,
            BRANCHCODE: code,
            BRANCHNAME: name,
            DEALERCODE: dealer!.code,
            DEALERID: dealer!.id,
          })),
      ),
    '/ScancodeAndCheck/GetCheckSettings': ({ vWHID }) => {
      // An unknown id gives no place. `isChecked` then says no, and the answer is 0 without a
      // period, just as for a place that is not checked.
      const place = placeOf(vWHID);
      const [vBeginTime, vEndTime] = period(place);
      return done(isChecked(place) ? { isExistsWH: 1, vBeginTime, vEndTime } : { isExistsWH: 0 });
    },
    '/ScancodeAndCheck/GetCheckResult': (query) => {
      const place = placeOf(query.vStorageID || query.vPointID);
      if (!place) return refused('未找到盘点地点！');
      const here = { lng: Number(query.vOprtLng), lat: Number(query.vOprtLat) };
      const all = stock(place, query.vCheckType);
      // Here "0" means all and "2" away. With another code, such as "1", the comparison turns
      // round and keeps the vehicles that are not away.
      const shown = filtered(all, query.filterSign, '0', '2');
      // Counted before the filter, so these figures stay the same when another filter is chosen.
      // `vTotalRows` follows the filter instead, because the pages are cut from `shown`.
      const away = all.filter(isAway).length;
      // Leaves the asked type aside and counts by kind. In a warehouse every vehicle has the type
      // 04, so all three counts are 0 there.
      const count = (type: string) => stock(place, type).length;
      return done({
        Info: {
          vCheckNum: all.length,
          vExceptionNum: away,
          vRightNum: all.length - away,
          vTotalRows: shown.length,
        },
        InfoList: pageOf(shown, query.nPageIndex, query.nPageSize).map((vehicle) => {
          // An empty `vLng` makes `dUpdate` and `nVehicleMile` empty too: without a position there
          // is neither a time nor a distance to show.
          const [vLng, vLat] = position(vehicle);
          return {
            vVin: vehicle.vin,
            vExceptionFlag: isAway(vehicle) ? '1' : '0',
            vExceptionInfo: whyAway(vehicle),
            vStatus: vehicle.settled ? '已结算' : '在库',
            dUpdate: vLng && ago(0, 8, 30),
            vLng,
            vLat,
            nPersonMile: kilometres(here, place),
            nVehicleMile: vLng ? kilometres(vehicle, place) : '',
          };
        }),
        countInfo: { njk: count('02'), nmd: count('03'), njg: count('05') },
        vLngCenter: place.lng,
        vLatCenter: place.lat,
        vRadius: checkRadius,
      });
    },
    '/ScancodeAndCheck/UpdateCheckResult': ({ vStorageID, vPointID, vCheckType }) => {
      const place = placeOf(vStorageID || vPointID);
      if (!isChecked(place)) return refused('该地点本月未设置盘点！');
      // The history reads this with the same key of code and type, so both must build it alike.
      // Confirming again replaces the time.
      confirmed.set(`${place!.code}${vCheckType}`, now());
      return done();
    },
    '/ScancodeAndCheck/GetCheckResultForHistory': ({ vStorageCode, vPointID, vCheckType, filterSign }) => {
      // Some screens send the property warehouse's id as `vStorageID`, so a warehouse is found by its code.
      const place = warehouses.find(({ code }) => code === vStorageCode) ?? placeOf(vPointID);
      const all = stock(place, vCheckType);
      const away = all.filter(isAway).length;
      const [checkTimeBegin, checkTimeEnd] = period(place);
      // Once set, this is the check time of every row. Before that a row takes the time of its
      // bill, and a vehicle without a bill gets yesterday's date.
      const confirmedAt = confirmed.get(`${place?.code}${vCheckType}`);
      return done({
        countInfo: { nTotalSum: all.length, nUnnomalSum: away, nNomalSum: all.length - away },
        InfoList: filtered(all, filterSign, '0', '2').map((vehicle) => {
          const [vLng, vLat] = position(vehicle);
          return {
            vVin: vehicle.vin,
            vCheckType,
            vCheckBillNo: checkBill(vehicle),
            vLng,
            vLat,
            vExceptionFlag: isAway(vehicle) ? '1' : '0',
            vExceptionInfo: whyAway(vehicle),
            dCheck: (confirmedAt ?? billOf(vehicle.vin)?.found ?? ago(1, 9)).slice(0, 16),
          };
        }),
        checkTimeBegin,
        checkTimeEnd,
        checkFlag: confirmedAt ? '1' : '0',
      });
    },

    '/ScancodeAndCheck/GetCheckExceptionImgList': ({ vVin }) => {
      // The id that goes out here as `nMainId` comes back as `nMainID` with uploads and state
      // changes.
      const bill = billOf(vVin);
      return bill ? done({ vStatus: bill.status, nMainId: bill.id }, bill.photos) : refused('未找到该车辆的盘点异常！');
    },
    '/ScancodeAndCheck/UploadCheckExceptionFile': ({ nMainID, vFileData, vLng, vLat }) => {
      const bill = billWith(nMainID);
      if (!bill || bill.photos.length >= 4) return refused('照片数量已达上限！');
      const at = now();
      const added = photo(bill.vehicle, { lng: vLng, lat: vLat }, at, keepPicture(vFileData));
      bill.photos.push(added);
      return done({ DCREATE: added.DCREATE, IMGID: added.IMGID, VWHDISTANCE: added.VWHDISTANCE });
    },
    '/ScancodeAndCheck/DeleteCheckExceptionFile': ({ nId }) => {
      const bill = bills.find(({ photos }) => photos.some(({ IMGID }) => IMGID === nId));
      // Photos can be removed while the bill is unsubmitted or sent back. From submission on they
      // stay, unless the bill returns to one of those states.
      if (!bill || ['01', '02'].includes(bill.status)) return refused('照片已提交，不能删除！');
      bill.photos = bill.photos.filter(({ IMGID }) => IMGID !== nId);
      return done();
    },
    '/ScancodeAndCheck/SaveCheckExceptionStatus': ({ nMainID, vSubmitType }) => {
      const bill = billWith(nMainID);
      // Submitting is possible from 00 and 03, any other change only from 01. So submitting twice
      // in a row is refused, since the bill is at 01 by then.
      const from = vSubmitType === '01' ? ['00', '03'] : ['01'];
      if (!bill || !from.includes(bill.status)) return refused('照片状态已变化，请刷新后重试！');
      bill.status = vSubmitType;
      return done();
    },
    '/ScancodeAndCheck/GetCheckExceptionList': ({ vSDCID, ...query }) => {
      const found = asked(query);
      // Vehicles in warehouses have no dealer and count for none here; the list by warehouse
      // covers them.
      const countOf = (dealer: string) => found.filter(({ vehicle }) => vehicle.place!.dealer?.id === dealer).length;
      if (vSDCID) {
        const rows = dealersIn(vSDCID).map(({ id, code, name }) => ({
          VDEALERID: id,
          VDEALERCODE: code,
          VDEALERNAME: name,
        }));
        return done(
          null,
          counted(rows, ({ VDEALERID }) => countOf(VDEALERID)),
        );
      }
      const rows = offices.map(({ id, name }) => ({ NORGAN: id, SDCNAME: name }));
      // An office's count is the sum over its dealers: 2, 0 and 3 give 5. Offices at 0 drop out in
      // `counted`.
      return done(
        null,
        counted(rows, ({ NORGAN }) => dealersIn(NORGAN).reduce((sum, { id }) => sum + countOf(id), 0)),
      );
    },
    '/ScancodeAndCheck/GetCheckExceptionWHList': (query) => {
      const found = asked(query);
      const rows = warehouses.map(({ code, name }) => ({ VWHCODE: code, VWHNAME: name }));
      return done(
        null,
        counted(rows, ({ VWHCODE }) => found.filter(({ vehicle }) => vehicle.place!.code === VWHCODE).length),
      );
    },
    '/ScancodeAndCheck/GetCheckExceptionVINList': ({ WHCODE, ...query }) =>
      done(
        null,
        asked(query)
          .filter(({ vehicle: { place } }) => (place!.dealer ?? place!).code === WHCODE)
          .map(({ vehicle, found }) => ({
            VVIN: vehicle.vin,
            VCHECKBILLNO: checkBill(vehicle),
            VCHECKTYPE: typeOf(vehicle),
            NWHID: vehicle.place!.id,
            VWHCODE: WHCODE,
            VTARGETCODE: vehicle.place!.dealer ? vehicle.place!.code : '',
            VEXCEPTIONINFO: whyAway(vehicle),
            DCHECK: found.slice(0, 16),
          })),
      ),

    '/CarCheckCount/getCarContAndLIst': ({ oType, oTypeId }) => {
      // Without a type all dealers stay. With "sdc" the id is compared with the office, so its
      // dealers pass together; otherwise it is compared with the dealer itself.
      const among = offices.flatMap((office) =>
        office.dealers.filter(({ id }) => !oType || oTypeId === (oType === 'sdc' ? office.id : id)),
      );
      const all = among.flatMap(ofDealer);
      return done(null, null, { datalist1: [{ value: all.length, list: slices(all) }] });
    },
    '/CarCheckCount/GetCarCheckCount': ({ roleType, oTypeId }) => {
      const office = offices.find(({ id }) => id === oTypeId);
      const countsOf = (dealers: Dealer[]) => counts(ofCategory(dealers.flatMap(ofDealer), roleType));
      return done(
        null,
        office
          ? office.dealers.map((dealer) => ({ VDEALERID: dealer.id, VDEALERNAME: dealer.name, ...countsOf([dealer]) }))
          : offices.map(({ id, name, dealers }) => ({ NORGAN: id, VORGANNAME: name, ...countsOf(dealers) })),
      );
    },
    '/CarCheckCount/GetCarCheckCountSDCandDEA': ({ otypeId, roleType, vExceptionFlag }) =>
      done(
        null,
        filtered(ofCategory(ofDealer({ id: otypeId }), roleType), vExceptionFlag, '', '1').map((vehicle) => {
          const [LNG, LAT] = position(vehicle);
          return {
            VVIN: vehicle.vin,
            VEXCEPTIONFLAG: isAway(vehicle) ? '1' : '0',
            VEXCEPTIONINFO: whyAway(vehicle),
            NTOTALMILE: (vehicles.indexOf(vehicle) * 7) % 300,
            NPERSONMILE: '0.4',
            STUTA: LNG ? '0' : '1',
            LNG,
            LAT,
            NVEHICLEMILE: kilometres(vehicle, vehicle.place!),
          };
        }),
      ),
    '/CarCheckCount/GetCountWHList': () =>
      done(
        { carCount: carCount(warehouses.flatMap((place) => stock(place))) },
        warehouses.map((place) => ({ WHCODE: place.code, WHNAME: place.name, ...counts(stock(place)) })),
      ),
    '/CarCheckCount/GetCountCarList': ({ whCode, vExceptionFlag }) => {
      // The figures in `carCount` cover the whole warehouse, the rows only the vehicles asked for.
      // Here, as in the list for one dealer, an empty flag means all and "1" away, unlike the
      // codes in the check itself.
      const all = stock(warehouses.find(({ code }) => code === whCode));
      return done(
        { carCount: carCount(all) },
        filtered(all, vExceptionFlag, '', '1').map((vehicle) => {
          const [VLNG, VLAT] = position(vehicle);
          return {
            VVIN: vehicle.vin,
            VEXCEPTIONFLAG: isAway(vehicle) ? '1' : '0',
            VEXCEPTIONINFO: whyAway(vehicle),
            VLNG,
            VLAT,
          };
        }),
      );
    },
  },
} satisfies Answers;
