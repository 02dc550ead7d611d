import { type Signal, signal } from '@preact/signals';
import type { Check } from '../../common/checks';
import { phone } from '../../common/phone';
import { type CallOptions, call } from '../../common/requests';
import { makeFields } from '../../common/ui/fields';
import { dictEntries, entriesOf } from '../../common/widgets/entries';
import { dealerScope } from '../user';

/** One of the customer's vehicles, and how it does. */
export interface VehicleUse {
  vVin: string;
  vLpn: string;
  vUseStatus: string;
  vUseStatusDesc: string;
}
export const troubled = '在用有问题';
export const nameOf = ({ vVin, vLpn }: VehicleUse, switchActive: string) => (switchActive === '1' ? vVin : vLpn);

const noIntent = {
  provinceName: '',
  cityName: '',
  name: '',
  sexText: '',
  tel: '',
  productName: '',
  cabName: '',
  driveTypeName: '',
  horsepower: '',
};
/** What the customer wants to buy, and what he thinks of us. */
export const noAnswers = { BuyCarID: '', ...noIntent, vSuggestID: '', suggest: '' };
export type BuyCarInfo = typeof noAnswers;

interface Stored {
  buyList?: Record<string, unknown>[];
  suggestList?: Record<string, unknown>[];
}
export function buyCarInfoOf({ buyList, suggestList }: Stored): BuyCarInfo {
  const stored = { ...buyList?.[0], vSuggestID: suggestList?.[0]?.ID, suggest: suggestList?.[0]?.VREMARK };
  const text = (field: string) => String((stored as Record<string, unknown>)[field] ?? '');
  const [provinceName = '', ...city] = text('VCITY').split('、');
  return {
    BuyCarID: text('ID'),
    provinceName,
    cityName: city.join('、'),
    name: text('VNAME'),
    sexText: text('VSEX'),
    tel: text('VMOBILE'),
    productName: text('VSERIES'),
    cabName: text('VCAB'),
    driveTypeName: text('VDRIVETYPE'),
    horsepower: text('VHORSEPOWER'),
    vSuggestID: text('vSuggestID'),
    suggest: text('suggest'),
  };
}

/** Whose answers they are. */
export interface Asked {
  vID: string;
  vCusCode?: string;
  vCusLevel?: string;
}
export const GetVisitQuestionnaireDetail = ({ vID, vCusCode, vCusLevel }: Asked, options?: CallOptions) =>
  call(
    '/CustomerVisit/GetVisitQuestionnaireDetail',
    { vZorDealerId: dealerScope().dealerId, vID, vCusCode, vCusLevel },
    options,
  );

/** Only the words of a choice count. */
const choicesOf = (list: Parameters<typeof dictEntries>[0] | undefined) =>
  entriesOf(dictEntries(list ?? []), 'text', 'text');
const choicesIn = (data: Record<string, Parameters<typeof choicesOf>[0]>) => ({
  useDescList: choicesOf(data.useDescList),
  seriesList: choicesOf(data.seriesList),
  cabList: choicesOf(data.cabList),
  driveTypeList: choicesOf(data.driveTypeList),
  sexList: choicesOf(data.sexList),
});

/** A vehicle on the form: what the service said of it, and what is typed. */
export interface VehicleOnForm {
  vehicle: VehicleUse;
  vUseStatusDesc: Signal<string>;
}
const blank = (text: string) => !text.trim();

/** The questions that belong to every visit. */
export function makeQuestionnaire() {
  const state = signal<'loading' | 'failed' | 'ready'>('loading');
  const choices = signal(choicesIn({}));
  const vehicleUsageList = signal<readonly VehicleOnForm[]>([]);
  /** "1": vehicles are called by their VIN, "0": by their plate. */
  const switchActive = signal('1');
  /** "1": the customer wants to buy. */
  const switchBuyCar = signal('0');
  const { fields: buyCarInfo, set, now } = makeFields(noAnswers);
  let asked: Asked = { vID: '' };
  /** Answers have been sent whose ids nobody knows yet: sent again without them, they would be stored twice. */
  let idsMissing = false;

  async function load(of: Asked, options?: CallOptions): Promise<void> {
    asked = of;
    const answer = await GetVisitQuestionnaireDetail(asked, options);
    state.value = answer.ok ? 'ready' : 'failed';
    if (!answer.ok) return;
    const data = answer.reply.data ?? {};
    choices.value = choicesIn(data);
    vehicleUsageList.value = (data.useStatusList ?? []).map((vehicle: VehicleUse) => ({
      vehicle,
      vUseStatusDesc: signal(vehicle.vUseStatusDesc ?? ''),
    }));
    if (data.mdmMsg) phone.dialogs.toast(data.mdmMsg);
    switchBuyCar.value = data.buyList?.length ? '1' : '0';
    set(buyCarInfoOf(data));
    idsMissing = false;
  }

  const vehicles = () =>
    vehicleUsageList
      .peek()
      .map(({ vehicle, vUseStatusDesc }) => ({ ...vehicle, vUseStatusDesc: vUseStatusDesc.peek() }));

  return {
    state,
    choices,
    vehicleUsageList,
    switchActive,
    switchBuyCar,
    buyCarInfo,
    set,
    now,
    load,
    reload: () => load(asked),
    turnBuyCar(on: boolean) {
      set(noIntent);
      switchBuyCar.value = on ? '1' : '0';
    },
    chooseCarSituation(of: VehicleOnForm, vUseStatus: string) {
      of.vehicle = { ...of.vehicle, vUseStatus };
      of.vUseStatusDesc.value = '';
      vehicleUsageList.value = [...vehicleUsageList.peek()];
    },
    checks(): Check[] {
      const info = now();
      const buys = switchBuyCar.peek() === '1';
      return [
        [state.peek() !== 'ready', '车辆使用问卷加载失败，请重新加载!'],
        ...vehicles().flatMap((vehicle): Check[] => {
          const name = nameOf(vehicle, switchActive.peek());
          const { vUseStatus, vUseStatusDesc } = vehicle;
          return [
            [!vUseStatus, `请选择${name}车辆使用情况!`],
            [vUseStatus === troubled && blank(vUseStatusDesc), `请填写${name}问题详情!`],
          ];
        }),
        [buys && !info.provinceName && !info.cityName, '请选择意向购车地区!'],
        [buys && blank(info.name), '请输入意向购车人姓名!'],
        [buys && !info.sexText, '请选择意向购车人性别!'],
        [buys && blank(info.tel), '请输入意向购车人电话!'],
        [buys && !info.productName, '请选择意向购车型-品系!'],
        [buys && !info.cabName, '请选择意向购车型-驾驶室!'],
        [buys && blank(info.horsepower), '请输入意向购车型-马力!'],
        [buys && !info.driveTypeName, '请选择意向购车型-驱动形式!'],
        [blank(info.suggest), '请输入您对zu的意见或建议!'],
      ];
    },
    async saveVisitQuestionnaire(options: CallOptions) {
      if (idsMissing) {
        const answer = await GetVisitQuestionnaireDetail(asked, options);
        if (!answer.ok) return answer;
        const { BuyCarID, vSuggestID } = buyCarInfoOf(answer.reply.data ?? {});
        set({ BuyCarID, vSuggestID });
      }
      idsMissing = true;
      const info = now();
      return call(
        '/CustomerVisit/SaveVisitQuestionnaire',
        {
          vZorDealerId: dealerScope().dealerId,
          vID: asked.vID,
          vCusCode: asked.vCusCode,
          vUseStatusList: vehicles(),
          vBuy: switchBuyCar.peek(),
          vBuyID: info.BuyCarID,
          vCity: `${info.provinceName}、${info.cityName}`,
          vName: info.name,
          vSex: info.sexText,
          vMobile: info.tel,
          vSeries: info.productName,
          vCab: info.cabName,
          vHorsePower: info.horsepower,
          vDriveType: info.driveTypeName,
          vSuggestID: info.vSuggestID,
          vRemark: info.suggest,
        },
        options,
      );
    },
  };
}
export type Questionnaire = ReturnType<typeof makeQuestionnaire>;
