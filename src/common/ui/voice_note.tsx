import './voice.css';
import { Play, Square } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { IconButton } from './pieces';
import { isHeard, stopPlay } from './voice_player';

interface VoiceNoteProps {
  name: string;
  facts: ComponentChildren;
  /** What is played, a file or an address. */
  path: string;
  onPlay: () => unknown;
  /** How much of the recording has come to the phone, in percent. */
  share?: number;
  children?: ComponentChildren;
}
/** A stored recording, to be heard. */
export const VoiceNote = ({ name, facts, path, onPlay, share, children }: VoiceNoteProps) => (
  <div class={`voice-note ${isHeard(path) ? 'is-heard' : ''}`}>
    <div>
      <strong>{name}</strong>
      <span class="facts">{facts}</span>
    </div>
    {children}
    {isHeard(path) ? (
      <IconButton icon={Square} label={`停止${name}`} onTap={stopPlay} />
    ) : (
      <IconButton icon={Play} label={`播放${name}`} onTap={onPlay} />
    )}
    {share !== undefined && <i style={{ width: `${share}%` }} />}
  </div>
);
