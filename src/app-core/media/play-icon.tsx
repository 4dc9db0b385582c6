/** Lies over the still picture of a video. */
export function Post_PlayIcon() {
  return (
    <svg width="59" height="59" viewBox="0 0 59 59" aria-hidden="true">
      <circle cx="29.5" cy="29.5" r="29.5" fill="#1C2533" fillOpacity="0.623" />
      <path
        d="M24 19.5v20a1.5 1.5 0 0 0 2.3 1.3l15-10a1.5 1.5 0 0 0 0-2.6l-15-10a1.5 1.5 0 0 0-2.3 1.3z"
        fill="#fff"
      />
    </svg>
  );
}
