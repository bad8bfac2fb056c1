// What this deployment sets. Every key of src/config/settings.ts can be given here; the rest keeps its default.
window.velmoraSettings = {}
