import './problem_cards.css';
import type { Signal } from '@preact/signals';
import { Camera, ChevronRight, Mic, Video } from 'lucide-preact';
import { UnsentPhotos } from '../../common/ui/photo_grid';
import { Button, Card, Icon } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import { AttachmentTiles } from './attachment_tiles';
import { type Attachments, mostPhotos, mostSeconds } from './uploads';

interface ProblemProps {
  label: string;
  hint: string;
  text: Signal<string>;
  attachments: Attachments;
}

/** Unsent attachments of other applications are counted too, so the text behind the number names those applications. */
const unitOf = (others: string[]) => (others.length ? `个附件（${others.join('、')}）` : '个附件');

/** The description of a problem: a text, photos, videos and voice notes. */
export const ProblemCards = ({ label, hint, text, attachments }: ProblemProps) => (
  <>
    <Card>
      <button
        type="button"
        class="row row-tall problem"
        onClick={() =>
          openEMPWindow('dud/views/service_support/problem_description', { vProblemDes: text.value, vTitle: label })
        }
      >
        <span class="row-label">{label}</span>
        <span class="row-more">
          <Icon icon={ChevronRight} small />
        </span>
        <p class={text.value ? '' : 'is-empty'}>{text.value || hint}</p>
      </button>
    </Card>
    <Card title="附件" note={`照片最多 ${mostPhotos} 张，视频最长 ${mostSeconds} 秒`}>
      <AttachmentTiles items={attachments.list.value} edits={attachments} />
      <UnsentPhotos photos={attachments} unit={unitOf(attachments.others())} />
      <div class="attach">
        <Button onTap={attachments.takePhoto}>
          <Icon icon={Camera} small /> 拍照
        </Button>
        <Button
          onTap={() =>
            openEMPWindow('dud/views/service_support/record_sound', {
              vAttaType: attachments.category,
              owner: attachments.key,
            })
          }
        >
          <Icon icon={Mic} small /> 语音
        </Button>
        <Button onTap={attachments.takeVideo}>
          <Icon icon={Video} small /> 短视频
        </Button>
      </div>
    </Card>
  </>
);
