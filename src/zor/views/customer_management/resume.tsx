/** One person who works at a key account. */
import '../../customer_management/resume.css';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { setStatusColor } from '../../../common/status_bar';
import { previewPhotos } from '../../../common/ui/photo_preview';
import { Card, LongRow, Page, Row } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { StoredPicture } from '../../../common/ui/stored_picture';
import { paramsOf } from '../../../common/windows';
import { accountPicture } from '../../customer_management/accounts';
import { makeDetail } from '../../customer_management/detail';
import type { ToldResume } from '../../customer_management/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/resume': { params: { vID: string } };
  }
}

const facts = {
  民族: 'VNATIONNAME',
  出生日期: 'DBIR',
  政治面貌: 'VPOLOTICS',
  宗教信仰: 'VRELIGION',
  籍贯: 'VADDRESS',
  身高: 'NHEIGHT',
  体重: 'NWEIGHT',
  爱好: 'VHOBBY',
  饮酒: 'VDRINK',
  吸烟: 'VSMOKE',
  学历: 'VBACKGROUND',
} as const;
const { vID = '' } = paramsOf('zor/views/customer_management/resume');
const resume = makeDetail(() => call('/KeyAccountVisit/GetKADetailForResume', { vID }));

const Portrait = ({ IMGID, DTSTAMP, VNAME = '', VSEXNAME, VTEL }: ToldResume) => {
  const picture = IMGID && DTSTAMP && accountPicture(IMGID, DTSTAMP, '/KeyAccountVisit/DownloadPersonICOFile');
  return (
    <section class="card portrait">
      {picture && (
        <button type="button" aria-label="查看照片" onClick={() => previewPhotos([{ picture, caption: VNAME }])}>
          <StoredPicture picture={picture} alt={VNAME} />
        </button>
      )}
      <div>
        <strong>{VNAME}</strong>
        <div class="facts">{VSEXNAME}</div>
        {VTEL}
      </div>
    </section>
  );
};

screen('zor/views/customer_management/resume', {
  settings: zorSettings,
  initLoading() {
    setStatusColor();
    return resume.load();
  },
  view: () => (
    <Page title="个人简历">
      <Read of={resume}>
        {(person) => (
          <>
            <Portrait {...person} />
            <Card>
              {Object.entries(facts).map(([name, field]) => (
                <Row key={name} label={name}>
                  {person[field] || '--'}
                </Row>
              ))}
            </Card>
            {person.VPROFESS && (
              <Card title="职业经历">
                {person.VPROFESS.split('\n').map((line) => (
                  <p key={line} class="row">
                    {line}
                  </p>
                ))}
              </Card>
            )}
            <Card>
              <LongRow label="荣誉成就">{person.VACH}</LongRow>
              <LongRow label="人物评价">{person.VEVA}</LongRow>
            </Card>
          </>
        )}
      </Read>
    </Page>
  ),
});
