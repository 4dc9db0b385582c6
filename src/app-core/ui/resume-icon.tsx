/**
 * Draws a white triangle and bar on a violet disc; the fixed viewBox lets size scale the whole
 * picture.
 */
export function Todo_ResumeIcon({ size = 43 }) {
  return (
    <svg width={size} height={size} viewBox="0 0 43 43" aria-hidden="true">
      <circle cx="21.5" cy="21.5" r="21.5" fill="#8E6AF6" />
      <path
        d="M13 13.6v15.8a1 1 0 0 0 1.5.9l11.3-7.9a1 1 0 0 0 0-1.7l-11.3-8a1 1 0 0 0-1.5.9zM28.2 12.6h2.6a.8.8 0 0 1 .8.8v16.2a.8.8 0 0 1-.8.8h-2.6a.8.8 0 0 1-.8-.8V13.4a.8.8 0 0 1 .8-.8z"
        fill="#fff"
      />
    </svg>
  );
}
