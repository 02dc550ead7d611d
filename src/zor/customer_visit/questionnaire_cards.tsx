import './questionnaire_cards.css';
import type { Signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { SwitchRow } from '../../common/ui/form_rows';
import { Card, Failed, FieldRow, LongRow, Row, Segments, TextRow, Waiting } from '../../common/ui/pieces';
import { Tel } from '../../common/ui/tel';
import type { Entry } from '../../common/widgets/entries';
import { SelectRow } from '../../common/widgets/list_pop';
import { type BuyCarInfo, nameOf, type Questionnaire, troubled, type VehicleUse } from './questionnaire';
import { selectProvinceAndCity } from './region';

const regionOf = ({ provinceName, cityName }: Pick<BuyCarInfo, 'provinceName' | 'cityName'>) =>
  [provinceName, cityName].filter(Boolean).join(' ');

/** The vehicles, called by their VIN or by their plate. */
const Vehicles = ({ switchActive, children }: { switchActive: Signal<string>; children: ComponentChildren }) => (
  <Card
    title="车辆使用情况"
    note={
      <Segments
        tabs={[
          { key: '1', name: '车架号' },
          { key: '0', name: '车牌号' },
        ]}
        active={switchActive}
      />
    }
  >
    <div class="uses">{children}</div>
  </Card>
);
const none = <Row label="该客户没有zu品牌车辆" />;

interface AnswersProps {
  vehicles: readonly VehicleUse[];
  switchActive: Signal<string>;
  buys: boolean;
  info: BuyCarInfo;
}
/** The answers of a published visit. */
export const Answers = ({ vehicles, switchActive, buys, info }: AnswersProps) => (
  <>
    <Vehicles switchActive={switchActive}>
      {vehicles.map((vehicle) => (
        <div key={vehicle.vVin}>
          <Row label={nameOf(vehicle, switchActive.value)}>{vehicle.vUseStatus}</Row>
          <LongRow label="问题详情">{vehicle.vUseStatusDesc}</LongRow>
        </div>
      ))}
      {!vehicles.length && none}
    </Vehicles>
    <Card title="购车意向">
      <Row label="近期购车">{buys ? '有意向' : '暂无意向'}</Row>
      {buys && (
        <>
          <Row label="购车地区">{regionOf(info)}</Row>
          <Row label="购车人">
            {info.name} {info.sexText}
          </Row>
          <Row label="电话">{info.tel && <Tel number={info.tel} />}</Row>
          <Row label="意向车型">
            {[info.productName, info.cabName, info.driveTypeName, info.horsepower && `${info.horsepower}马力`]
              .filter(Boolean)
              .join(' ')}
          </Row>
        </>
      )}
      <LongRow label="意见或建议">{info.suggest}</LongRow>
    </Card>
  </>
);

interface ChoiceProps {
  label: string;
  entries: readonly Entry[];
  text: string;
  onPick: (text: string) => void;
}
const Choice = ({ text, onPick, ...row }: ChoiceProps) => (
  <SelectRow {...row} required chosen={text ? { code: text, text } : null} onPick={(entry) => onPick(entry.text)} />
);

/** The questions, to be answered with every visit. */
export function makeQuestionnaireCards(questionnaire: Questionnaire) {
  const { state, choices, vehicleUsageList, switchActive, switchBuyCar, buyCarInfo, set, now } = questionnaire;
  const pickRegion = selectProvinceAndCity({
    now: () => [now().provinceName, now().cityName],
    sure: (provinceName, cityName) => set({ provinceName, cityName }),
    reset: () => set({ provinceName: '', cityName: '' }),
  });
  const { provinceName, cityName, name, sexText, tel, productName, cabName, driveTypeName, horsepower } = buyCarInfo;

  return () => {
    if (state.value !== 'ready')
      return (
        <Card title="车辆使用情况">
          {state.value === 'failed' ? (
            <Failed onRetry={questionnaire.reload}>问卷加载失败，暂时不能保存</Failed>
          ) : (
            <Waiting />
          )}
        </Card>
      );
    const { useDescList, seriesList, cabList, driveTypeList, sexList } = choices.value;
    return (
      <>
        <Vehicles switchActive={switchActive}>
          {vehicleUsageList.value.map((of) => (
            <div key={of.vehicle.vVin}>
              <Choice
                label={nameOf(of.vehicle, switchActive.value)}
                entries={useDescList}
                text={of.vehicle.vUseStatus}
                onPick={(text) => questionnaire.chooseCarSituation(of, text)}
              />
              {of.vehicle.vUseStatus === troubled && <TextRow label="问题详情" required value={of.vUseStatusDesc} />}
            </div>
          ))}
          {!vehicleUsageList.value.length && none}
        </Vehicles>
        <Card title="购车意向">
          <SwitchRow label="近期有购车意向" on={switchBuyCar.value === '1'} onSwitch={questionnaire.turnBuyCar} />
          {switchBuyCar.value === '1' && (
            <>
              <Row label="购车地区" required onTap={pickRegion}>
                {regionOf({ provinceName: provinceName.value, cityName: cityName.value })}
              </Row>
              <FieldRow label="购车人姓名" required value={name} />
              <Choice
                label="购车人性别"
                entries={sexList}
                text={sexText.value}
                onPick={(sexText) => set({ sexText })}
              />
              <FieldRow label="购车人电话" required value={tel} type="tel" />
              <Choice
                label="品系"
                entries={seriesList}
                text={productName.value}
                onPick={(productName) => set({ productName })}
              />
              <Choice label="驾驶室" entries={cabList} text={cabName.value} onPick={(cabName) => set({ cabName })} />
              <FieldRow label="马力" required value={horsepower} inputMode="numeric" />
              <Choice
                label="驱动形式"
                entries={driveTypeList}
                text={driveTypeName.value}
                onPick={(driveTypeName) => set({ driveTypeName })}
              />
            </>
          )}
          <TextRow label="客户对zu的意见或建议" required value={buyCarInfo.suggest} />
        </Card>
      </>
    );
  };
}
