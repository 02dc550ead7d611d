import './reminder.css';
import { TriangleAlert } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { Icon } from '../../common/ui/pieces';

/** Something to know before anything else. */
export const Reminder = ({ children }: { children: ComponentChildren }) => (
  <p class="reminder">
    <Icon icon={TriangleAlert} small />
    <span>{children}</span>
  </p>
);
