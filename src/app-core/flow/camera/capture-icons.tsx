/**
 * Draws icons as a single stroked path on a grid of 52 by 52. The size scales the whole drawing,
 * strokes included, and currentColor lets the text colour around it decide.
 */
function Lines({ path, size = 52 }: { path: string; size?: number }) {
  return (
    <svg width={size} height={size} viewBox="0 0 52 52" fill="none" aria-hidden="true">
      <path d={path} stroke="currentColor" strokeWidth="2.5" strokeLinecap="round" strokeLinejoin="round" />
    </svg>
  );
}

/**
 * The lens is two half arcs, 17 across and 17 back, as a single SVG arc can't close a circle.
 */
export const CameraIcon = () => (
  <Lines path="M10 16h7l3.5-5h11l3.5 5h7a4 4 0 0 1 4 4v17a4 4 0 0 1-4 4H10a4 4 0 0 1-4-4V20a4 4 0 0 1 4-4zm7.5 12a8.5 8.5 0 1 0 17 0a8.5 8.5 0 1 0-17 0" />
);

export const VideoCameraIcon = () => (
  <Lines path="M10 14h20a4 4 0 0 1 4 4v16a4 4 0 0 1-4 4H10a4 4 0 0 1-4-4V18a4 4 0 0 1 4-4zm24 9 12-6v18l-12-6" />
);

export const PictureIcon = () => (
  <Lines path="M10 10h32a4 4 0 0 1 4 4v24a4 4 0 0 1-4 4H10a4 4 0 0 1-4-4V14a4 4 0 0 1 4-4zM6 35l11-11 10 10 6-6 13 12M31 19.500a3 3 0 1 0 6 0a3 3 0 1 0-6 0" />
);

/** Two arrows that pull a small picture open. */
export const ExpandIcon = () => <Lines size={26} path="M30 12h10v10M40 12 29 23M22 40H12V30M12 40l11-11" />;
