import { done, type Page } from '../../../test/driver';
import { tap, testWrites } from '../../../test/writes';

const pictures = { '/FileAbout/GetThumImage': done(), '/FileAbout/DownloadAttachmentFile': done() };
const readCertificates = '/OCR/GetCertList';
const licence = { pkey: '7', vCol06: '鲁A8K266', ID: '71' };
const fields = {
  vehicleplate: '鲁A8K266',
  vehicletype: '牵引车',
  owner: '泉城物流',
  address: '工业北路',
  vin: 'LZU1',
  brandandtype: 'ZU4251',
  engineno: '1',
  usetype: '货运',
  regdate: '2020',
  awarddate: '2020',
};
const photographAndSave =
  (...taps: string[]) =>
  (page: Page) => {
    page.phone.shots = [{ fields }];
    return tap(...taps, '保存')(page);
  };

testWrites([
  {
    path: '/OCR/SaveCertInfo',
    screen: 'zuv/views/ocr/certificates_upload',
    params: { certificateType: '08' },
    replies: { [readCertificates]: done(null, [licence]) },
    act: photographAndSave('上传行驶证'),
    stored: { [readCertificates]: done(null, [{ ...licence, pkey: '8' }, licence]) },
    told: '保存成功',
    fired: [
      ['opener', 'refreshPage'],
      ['opener', 'refreshCertificateInfo'],
    ],
    closes: true,
  },
  {
    path: '/OCR/DeleteCert',
    screen: 'zuv/views/ocr/certificates_list',
    replies: { [readCertificates]: done(null, [licence]), ...pictures },
    act: tap('删除'),
    stored: { [readCertificates]: done(null, []) },
  },
  {
    path: '/OCR/SaveCertInfo',
    screen: 'ocr/views/certificates_upload',
    replies: { [readCertificates]: done(null, [licence]), '/FileAbout/UploadAttachmentFile': done() },
    act: photographAndSave('行驶证', '上传行驶证'),
    stored: { [readCertificates]: done(null, [{ ...licence, pkey: '8' }, licence]) },
    // The second time, the photos are there too.
    fired: [
      ['opener', 'refreshPage'],
      ['opener', 'refreshPage'],
    ],
  },
  {
    path: '/FileAbout/UploadAttachmentFile',
    screen: 'ocr/views/certificates_upload',
    replies: { [readCertificates]: done(null, [{ pkey: '8' }]), '/OCR/SaveCertInfo': done({ PKEY: '8' }) },
    act: photographAndSave('行驶证', '上传行驶证'),
    stored: { [readCertificates]: done(null, [{ pkey: '8', ID: '81' }]) },
    // The second time, the photos are there too.
    fired: [
      ['opener', 'refreshPage'],
      ['opener', 'refreshPage'],
    ],
  },
]);
