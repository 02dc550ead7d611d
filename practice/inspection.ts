import type { DetectionInfo } from '../src/annualSurvey/detection';

/** What an item's values mean. */
const choices = ['不支持', '支持', '未就绪', '已就绪'].map((content, at) => ({ value: String(at), content }));
/** A monitor comes as two items: whether it is supported, and whether it is ready. */
const monitor = (code: string, name: string, ready: boolean) => [
  { code, name: `${name}supported\n监测`, value: '1', content: choices },
  { code, name: `${name}\n监测`, value: ready ? '3' : '2', content: choices },
];
/** What a phone would have read from a truck: two control units, some fault codes, one monitor that hasn't finished. */
const inspection: DetectionInfo = {
  carType: 0,
  oilType: 0,
  vin: 'LZU5B36D1T2103100',
  vinChecked: true,
  isOBDDiagnosticConnect: true,
  isOBDDctLight: true,
  isOBDSystemDctLight: 1,
  isPassTestResult: false,
  mileage: '126',
  userName: '王建国',
  itemCheckResultList: [
    {
      dtcInfoMap: {
        P: [
          { code: 'P0299', content: '涡轮增压器增压压力过低' },
          { code: 'P20EE', content: '氮氧化物催化器效率低于限值' },
        ],
        J: [{ code: 'P203F', content: '反应剂液位过低' }],
      },
      readyStateList: [...monitor('M1', '失火', true), ...monitor('M2', 'SCR 催化器', false)],
      ecu: { ecuCallId: 'ZU480-ECM-2407', ecuCVN: '5A1F09C3' },
    },
    {
      dtcInfoMap: { P: [] },
      readyStateList: monitor('M3', '颗粒捕集器', true),
      ecu: { ecuCallId: 'ZU480-ACM-2311', ecuCVN: '00B7E21D' },
    },
  ],
};

/**
 * Plays the phone's native code, which opens the inspection report and hands it these results by `window.client`. The
 * report is written into this page, since a page of its own would have no such `client`.
 */
export const inspectionPage = `<!doctype html><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<script>
window.client = { getDetectionData: () => (${JSON.stringify(inspection)}) };
fetch('/annualSurvey/index.html').then((reply) => reply.text()).then((page) => {
  document.open();
  document.write(page);
  document.close();
});
</script>`;
