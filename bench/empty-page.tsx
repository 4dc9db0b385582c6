import { createRoot } from "react-dom/client";

// The least that a React page with the same rows has to do: what the app's first screen is measured against.
const opening = indexedDB.open("Quelby");
opening.onsuccess = () => {
  const reading = opening.result.transaction("units").objectStore("units").getAll();
  reading.onsuccess = () => {
    const text = `${reading.result.length} units`;
    createRoot(document.getElementById("root")!).render(<div className="frame">{text}</div>);
  };
};
