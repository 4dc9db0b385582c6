import "./shell/start/main.ts";
