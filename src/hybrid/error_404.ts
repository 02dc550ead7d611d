/** The native part's own page for an address that leads nowhere. Its back button belongs to the native part too. */
type Host = { onBackPressed?(): void } | undefined;

function recalc() {
  const width = document.documentElement.clientWidth;
  if (width) document.documentElement.style.fontSize = `${width >= 750 ? 100 : width / 7.5}px`;
}
recalc();
addEventListener('onorientationchange' in window ? 'orientationchange' : 'resize', recalc);

document.getElementById('back_pressed')!.addEventListener('click', () => {
  const { client, Platform } = window as { client?: Host; Platform?: Host };
  client?.onBackPressed?.();
  Platform?.onBackPressed?.();
});

export {};
