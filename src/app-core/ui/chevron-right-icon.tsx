/**
 * Draws a small grey chevron pointing right, hidden from assistive technology.
 */
export function UI_ChevronRightIcon() {
  return (
    <svg width="10" height="15" viewBox="0 0 10 15" fill="none" aria-hidden="true">
      <path d="m1.8 1.3 6.2 6.2-6.2 6.2" stroke="#4F5B68" strokeWidth="2" strokeLinecap="round" />
    </svg>
  );
}
