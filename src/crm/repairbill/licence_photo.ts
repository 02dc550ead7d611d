import { format } from '../../common/dates';
import { writelog } from '../../common/log';
import { phone } from '../../common/phone';
import { showMask } from '../../common/ui/mask';
import { askUser } from '../../common/ui/message_box';
import { unsentOf } from '../../common/unsent';
import { wtsPop } from '../../common/widgets/tips_pop';
import { fire, openEMPWindow } from '../../common/windows';
import { sendPhoto, stampOf } from './sent_photos';
import { billChanged, endMasks, shell } from './shell';

/** A driving licence as the certificate screen hands it back: what was read, by column, and its photo. */
export type LicenceRead = Partial<Record<`vCol${string}`, string>> & { imgPath?: string; vOriOcrResult?: unknown };

const columns = {
  vehicleplate: 'vCol06',
  vehicletype: 'vCol03',
  owner: 'vCol02',
  address: 'vCol05',
  usetype: 'vCol08',
  brandandtype: 'vCol10',
  vin: 'vCol09',
  engineno: 'vCol11',
  regdate: 'vCol04',
  awarddate: 'vCol12',
} as const;
const scanOf = (read: LicenceRead) =>
  Object.fromEntries(Object.entries(columns).map(([name, column]) => [name, read[column] ?? '']));

const ways = [
  { tag: '上传', message: '请拍摄行驶证照片！', btn: '拍照' },
  { tag: '不上传', message: '请填写不上传原因！', btn: '填写原因' },
];

interface KeptLicence {
  path: string;
  stamp: string;
  vtakePicDate: string;
  scanResult: string;
  vOriScanResult: string;
  tried?: boolean;
}

/**
 * A key account's repair begins with a photo of the driving licence, or the reason why there is none. These are the events
 * of the bill's page that see to it; a photo that could not be sent waits on the phone for the next tap.
 */
export function licencePhoto(bill: () => { vBillNo: string; vVIN?: string }) {
  const kept = () => unsentOf<KeptLicence>(`Licence.${bill().vBillNo}`);

  async function send({ path, stamp, tried, ...more }: KeptLicence) {
    const { vBillNo } = bill();
    kept().write([{ path, stamp, ...more, tried: true }]);
    // The button that leads here lies in the shell.
    fire(shell, 'showMask');
    showMask('正在上传照片到服务器...');
    const sent = await sendPhoto({
      path,
      stamp,
      tried,
      copy: true,
      keys: { vPicName: `行驶证照片${stamp}.jpg`, vPicType: 'XSZ', vBillNo },
      more: {
        vtakePicDate: more.vtakePicDate,
        impType: '1',
        nLon: '',
        nLat: '',
        scanResult: more.scanResult,
        locationData: '{}',
        vOriScanResult: more.vOriScanResult,
      },
    });
    endMasks();
    if (!sent.ok) return phone.dialogs.alert('照片上传到CRM失败！', 'zu青衡');
    kept().write([]);
    billChanged();
  }

  let choosing = false;
  return {
    async XSZBtnSubmit() {
      if (choosing) return;
      choosing = true;
      const way = await wtsPop({ title: '是否上传行驶证', data: ways, direction: false });
      choosing = false;
      const { vBillNo, vVIN = '' } = bill();
      if (way === ways[1]) openEMPWindow('crm/views/repairbill/noupload_reason', { vBillNo, vVIN });
      if (way !== ways[0]) return;
      const [licence] = await kept().read();
      const question = '上次拍摄的行驶证照片还没有上传，是否直接上传？';
      if (licence && (await askUser(question, ['直接上传', '重新拍照']))) return send(licence);
      openEMPWindow('zuv/views/ocr/certificates_upload', { certificateType: '08' });
    },
    refreshCertificateInfo(read: LicenceRead) {
      // What stands in it is nobody's business but the service's.
      writelog('扫描返回结果', Object.keys(read).join());
      const now = new Date();
      return send({
        path: read.imgPath ?? '',
        stamp: stampOf(now),
        vtakePicDate: format(now, 'yyyy-MM-dd hh:mm:ss'),
        scanResult: JSON.stringify(scanOf(read)),
        vOriScanResult: JSON.stringify(read.vOriOcrResult ?? {}),
      });
    },
  };
}
