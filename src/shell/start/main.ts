// Replaces whatever the `root` element contains with one text.
document.getElementById("root")!.textContent = "Quelby";
