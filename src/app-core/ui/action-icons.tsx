/**
 * Holds the edit and delete icons as inline drawings. Both are hidden from assistive technology,
 * so the control around them has to carry the name. The even-odd rule leaves inner outlines
 * unfilled.
 */
const grey = "#4F5B68";

export function UI_EditIcon() {
  return (
    <svg width="21" height="21" viewBox="0 0 21 21" fill={grey} aria-hidden="true">
      <path
        fillRule="evenodd"
        d="M15.2 1.3a2.2 2.2 0 0 1 3.1 0l1.4 1.4a2.2 2.2 0 0 1 0 3.1L7.2 18.3a2 2 0 0 1-.9.5l-4.6 1.3a.7.7 0 0 1-.8-.8l1.3-4.6a2 2 0 0 1 .5-.9zm-.5 3.3L4.3 15l-1 3.2 3.4-1L16.9 6.8z"
      />
    </svg>
  );
}

/**
 * Grey unless the caller passes another colour, which fills the whole shape.
 */
export function UI_DeleteIcon({ color = grey }: { color?: string }) {
  return (
    <svg width="18" height="23" viewBox="0 0 18 23" fill={color} aria-hidden="true">
      <path
        fillRule="evenodd"
        d="M6.5 0h5a1 1 0 0 1 1 1v1.5H17a1 1 0 0 1 0 2h-.4l-.8 16.1a2.5 2.5 0 0 1-2.5 2.4H4.7a2.5 2.5 0 0 1-2.5-2.4L1.4 4.5H1a1 1 0 0 1 0-2h4.5V1a1 1 0 0 1 1-1zM3.4 4.5l.8 16a.5.5 0 0 0 .5.5h8.6a.5.5 0 0 0 .5-.5l.8-16zM6 8h1.8v9.5H6zm4.2 0H12v9.5h-1.8z"
      />
    </svg>
  );
}
