import { type Answers, done, pageOf, refused } from '../server';
import { customers, isoDay, serverDate } from '../world';
import { nameOf } from './dictionaries';
import { needsPhotos } from './photos';
import { type Appraisal, appraisalOf, appraisals, dayOf, isIn, newId, newStamp, owners, versionOf } from './story';
import { keeps, kindFields, namesOf, reckoned } from './trucks';

/** An appraisal in a list, with its newest photo. */
const listed = (one: Appraisal) => {
  const photo = one.photos[0];
  return {
    VASSEBILLNO: one.number,
    VASSEBILLNOM: one.master,
    VASSESTATUS: one.state,
    VBUYCHANNEL: one.way,
    OCARTYPENAME: namesOf(one.truck.kind).OCarTypeCode,
    OSOUPCODE: one.truck.kind.OSoupCode,
    NCHARAMILE: one.truck.mileage,
    VVIN: one.truck.vin,
    VLICENSETAG: one.truck.licence,
    PKEY: photo?.id ?? '',
    UPDATEON: versionOf(photo),
  };
};
/** One page of the appraisals that match the search text. */
const search = ({ vSelect, page, rows }: Record<string, any>, among = appraisals) =>
  pageOf(
    among.filter(({ number, truck }) =>
      isIn(vSelect, number, truck.vin, truck.licence, namesOf(truck.kind).OCarTypeCode),
    ),
    page,
    rows,
  );

const stored = (one: Appraisal) => {
  const { truck, owner, basis } = one;
  return {
    VASSEBILLNO: one.number,
    VASSEBILLNOM: one.master,
    UPDATEON: one.stamp,
    CREATEON: isoDay(one.created),
    VCUS: owner.id,
    VCUSNAME: owner.customer.name,
    VMOBILE: owner.customer.phone,
    VCERTNO: owner.number,
    VCERTIFICATETYPE: owner.document,
    VCERTIFICATENAME: nameOf('USCCertificateType', owner.document),
    VCUSCLASS: owner.kind,
    VCUSCLASSNAME: nameOf('USCCusClass', owner.kind),
    ...kindFields(truck.kind),
    COEFFICIENT: keeps(truck.kind.OVBrandCode),
    COUNTFLAG: reckoned(truck.kind.OVSeriesCode),
    VFUELCLASS: truck.fuel,
    OSOUPCODE: truck.kind.OSoupCode,
    LETNORM: truck.norm,
    LETNORMNAME: nameOf('USCLetNorm', truck.norm),
    VVIN: truck.vin,
    VENGINENO: truck.engine,
    NCHARAMILE: truck.mileage,
    VLICENSETAG: truck.licence,
    VCOLORCODE: truck.colour,
    VCOLORCODENAME: nameOf('USCColor', truck.colour),
    DFIRSTREG: dayOf(truck.registered),
    DCUSOWN: one.owned,
    DVEHIINSP: one.inspected,
    DSTRORISKENDED: one.insured,
    VBUYCHANNEL: one.way,
    NEWCARPRICE: basis.fresh,
    NUMBERCV: basis.needs,
    REFERPRICE: basis.reference,
    CARSTATE: basis.state,
    CARSTATENAME: nameOf('USCCarState', basis.state),
    ISDETECTION: basis.detailed,
    NASSEPRICE: one.worth,
    NPAYTRUE: one.paid,
    NPRESALPRICE: one.asked,
  };
};

function save(sent: Record<string, any>) {
  const known = appraisalOf(sent.VAsseBillno);
  if (known && known.state !== '01') return refused('该评估单已完成评估，不能修改！');
  const owner = owners.find(({ id }) => id === sent.VCus);
  if (!owner) return refused('客户不存在！');
  if (sent.VAsseBillno && known?.stamp !== sent.UpdateOn) return refused('数据已被他人修改，请重新打开！');
  Object.assign(owner, { document: sent.VCertificateType, number: sent.VCertNo });
  const { OVBrandCode, OCageCode, OVSeriesCode, OCtypeCode, ODriveCode, OCarTypeCode, OSoupCode } = sent;
  const record = {
    owner,
    truck: {
      vin: sent.VVin,
      licence: sent.VLicenseTag,
      engine: sent.VEngineNO,
      kind: { OVBrandCode, OCageCode, OVSeriesCode, OCtypeCode, ODriveCode, OCarTypeCode, OSoupCode },
      fuel: sent.VFuelClass,
      norm: sent.LetNorm,
      colour: sent.VColorCode,
      mileage: Number(sent.NCharaMile),
      registered: new Date(sent.DFirstReg),
    },
    way: sent.VBuyChannel,
    owned: sent.DCusOwn,
    inspected: sent.DVehiInsp,
    insured: sent.DStroRiskEnded,
    basis: {
      // The form sends four fifths of a new truck's price.
      fresh: Math.round(sent.NResetPrice / 0.8),
      needs: sent.NumberCv,
      state: sent.CarState,
      reference: sent.ReferPrice,
      detailed: sent.IsDetection,
    },
    worth: Number(sent.NAssePrice),
    paid: Number(sent.NPayTrue),
    asked: Number(sent.NPreSalPrice),
    stamp: newStamp(),
  };
  const number = String(20260001 + appraisals.length);
  const one: Appraisal = known
    ? Object.assign(known, record)
    : { number: `PG${number}`, master: `PGM${number}`, state: '01', photos: [], created: new Date(), ...record };
  if (!known) appraisals.unshift(one);
  return done({
    VAsseBillno: one.number,
    VAsseBillnoM: one.master,
    UpdateOn: one.stamp,
    CreateOn: isoDay(one.created),
  });
}

export default {
  usedCar: {
    '/EstimateUserinfo/GetCarEstimateList': (asked) =>
      done(
        null,
        search(asked).map((one) => ({
          ...listed(one),
          DFIRSTREG: isoDay(one.truck.registered),
          DCREATEBILL: isoDay(one.created),
          CREATEON: isoDay(one.created),
        })),
      ),
    '/Material/GetMaterialList': (asked) =>
      done(
        null,
        search(asked, appraisals.filter(needsPhotos)).map((one) => ({
          ...listed(one),
          // This list has its dates as "/Date(…)/".
          DFIRSTREG: serverDate(one.truck.registered),
          CREATEON: serverDate(one.created),
        })),
      ),
    '/EstimateUserinfo/GetEstimateMessage': ({ vAsseBillno }) => {
      const one = appraisalOf(vAsseBillno);
      return done(null, one ? [stored(one)] : []);
    },
    '/EstimateUserinfo/SaveCusInfo': ({ VCusName, VMobile, VCertificateType, VCertNo, VCusClass }) => {
      if (VCertNo && owners.some(({ number }) => number === VCertNo))
        return refused('证件号码已存在，请选择已有客户！');
      // The form asks for nothing else. The other fields, such as the address, are those of a sample customer.
      const customer = { ...customers[0]!, name: VCusName, phone: VMobile };
      const owner = { id: newId(), customer, kind: VCusClass, document: VCertificateType, number: VCertNo };
      owners.unshift(owner);
      return done({ VCus: owner.id, VCertNo });
    },
    '/EstimateUserinfo/SaveAssessmentBill': save,
    // A truck loses a hundredth of what is left every month.
    '/EstimateUserinfo/GetNumberY': ({ carMonth }) => done(null, [{ NUMBERY: (0.99 ** carMonth).toFixed(2) }]),
    '/PriceReference/GetPriceReference': ({ CarTypeCode }) => {
      const prices = appraisals
        .filter(({ truck }) => truck.kind.OCarTypeCode === CarTypeCode)
        .map(({ asked }) => asked);
      if (!prices.length) return done(null, []);
      const average = prices.reduce((sum, price) => sum + price, 0) / prices.length;
      const text = (price: number) => (price / 10000).toFixed(2);
      // The highest and the lowest price lie a little outside those found, so a single truck has a range too.
      return done(null, [
        {
          MAXPRICE: text(Math.max(...prices) * 1.06),
          AVGPRICE: text(average),
          MINPRICE: text(Math.min(...prices) * 0.94),
        },
      ]);
    },
  },
} satisfies Answers;
