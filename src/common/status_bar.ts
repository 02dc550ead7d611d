import './ui/status_bar.css';
import { phone } from './phone';

/** Key accounts and dashboards stand under a dark bar; whoever goes back finds the bar as it was before. */
export function setStatusColor(): void {
  document.documentElement.classList.add('has-dark-bar');
  const restore = phone.app.statusBar('light', '#4a4960');
  addEventListener('pagehide', restore);
}
