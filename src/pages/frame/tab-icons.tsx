/**
 * Draws the icons as single inline paths on a 24-unit grid, scaled to 28 pixels. They take the
 * colour of the surrounding text and are hidden from screen readers, so whatever holds one must
 * carry its own label.
 */
function TabIcon({ path }: { path: string }) {
  return (
    <svg width="28" height="28" viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
      <path fillRule="evenodd" d={path} />
    </svg>
  );
}

/**
 * The even-odd rule cuts the inner rectangle out of the sheet and fills the tick inside it again.
 */
export function TodoIcon() {
  return (
    <TabIcon path="M7 2v2H5a2 2 0 0 0-2 2v13a2 2 0 0 0 2 2h14a2 2 0 0 0 2-2V6a2 2 0 0 0-2-2h-2V2h-2v2H9V2zM5 9h14v10H5zm10.6 1.6-4.6 4.6-2.1-2.1-1.4 1.4 3.5 3.5 6-6z" />
  );
}

export function PlusIcon() {
  return <TabIcon path="M11 4h2v7h7v2h-7v7h-2v-7H4v-2h7z" />;
}

export function MenuIcon() {
  return <TabIcon path="M3 6h18v2H3zm0 5h18v2H3zm0 5h18v2H3z" />;
}

export function MoreIcon() {
  return (
    <TabIcon path="M12 3.5a2 2 0 1 1 0 4 2 2 0 0 1 0-4zm0 6.5a2 2 0 1 1 0 4 2 2 0 0 1 0-4zm0 6.5a2 2 0 1 1 0 4 2 2 0 0 1 0-4z" />
  );
}
