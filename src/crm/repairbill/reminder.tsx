import './reminder.css';
import { TriangleAlert } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { Icon } from '../../common/ui/pieces';

/** A warning that the user should read before anything else on the screen. */
export const Reminder = ({ children }: { children: ComponentChildren }) => (
  <p class="reminder">
    <Icon icon={TriangleAlert} small />
    <span>{children}</span>
  </p>
);
