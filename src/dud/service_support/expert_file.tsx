import './expert.css';
import { signal } from '@preact/signals';
import { asReceived } from '../../common/services';
import { Button, Row, Waiting } from '../../common/ui/pieces';
import { openSheet, SheetClose } from '../../common/ui/sheet';
import { Tel } from '../../common/ui/tel';
import { openEMPWindow } from '../../common/windows';
import { Figure } from '../figure';
import { askSupport, operator } from '../service';
import { Face } from './face';
import { connectExpert, tellOffline } from './remote';
import type { ExpertFile } from './services';
import { readsDiagnoses, type ShownExpert, type TechnicalDetail } from './technical';

export const getExpertsFile = (nExpertID: string, request?: { model?: string; id?: string; dtstamp?: string }) =>
  askSupport('/sup/app/getExpertsFile', { ...operator(), nExpertID, ...request });

export const openWechat = (nExpertID: string) => openEMPWindow('dud/views/service_support/qrcode_card', { nExpertID });

/** Shows an expert's file, with the ways to reach him. */
export async function openExpertFile(expert: ShownExpert, { request, viewer }: TechnicalDetail): Promise<void> {
  const { nExpertId = '', vExpertCode, status } = expert;
  const file = signal<ExpertFile | null>(null);
  const waiting = signal(true);
  openSheet(
    (close) => {
      // Until the file has come, the sheet shows what the request's page knows of the expert.
      const person = { ...expert, ...file.value };
      const remote = () =>
        status
          ? connectExpert(viewer, request.vBxBillNO, { vExpertCode, vExpertName: person.vExpertName })
          : tellOffline(viewer);
      return (
        <div class="expert-file">
          <div class="expert-head">
            <Face address={person.vPersonUrl} name={person.vExpertName} />
            <span>
              <b>{person.vExpertName}</b>
              <small>{person.vExpertTypeName}</small>
            </span>
          </div>
          {file.value && (
            <>
              <div class="figures">
                <Figure name="解决率">{person.nSolveRate || '0%'}</Figure>
                <Figure name="支持率">{person.nSupRate || '0%'}</Figure>
              </div>
              {person.vOrgName && <Row label="所属单位">{person.vOrgName}</Row>}
              {person.vSpecialty && <Row label="擅长领域">{person.vSpecialty}</Row>}
              <Row label="联系电话">{person.vExpertTel ? <Tel number={person.vExpertTel} /> : '未登记'}</Row>
            </>
          )}
          {waiting.value && <Waiting />}
          <div class="support-buttons">
            <Button onTap={() => openWechat(nExpertId)}>微信名片</Button>
            {/* @outside More viewers can connect from here than from the list of experts. */}
            {!readsDiagnoses(viewer) && <Button onTap={remote}>远程诊断</Button>}
          </div>
          <SheetClose onTap={close} />
        </div>
      );
    },
    undefined,
    { name: '专家档案' },
  );
  const { id, dtstamp } = asReceived(request);
  const answer = await getExpertsFile(nExpertId, { model: viewer.vSysMode, id, dtstamp });
  waiting.value = false;
  if (answer.ok) file.value = answer.reply.data ?? null;
}
