/**
 * Draws a yellow lightning bolt of fixed size, hidden from screen readers.
 */
export function Todo_LightningIcon() {
  return (
    <svg width="20" height="24" viewBox="0 0 20 24" fill="#FFC740" aria-hidden="true">
      <path d="M12.4.4 1.2 13.3a.9.9 0 0 0 .7 1.5h6l-2 8a.7.7 0 0 0 1.2.6L18.8 10.2a.9.9 0 0 0-.7-1.5h-6l1.6-7.6A.7.7 0 0 0 12.4.4z" />
    </svg>
  );
}
