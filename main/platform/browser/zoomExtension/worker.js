// Sets the same zoom factor on every open tab in turn; a failing tab ends the loop.
globalThis.setZoom = async (factor) => {
  for (const tab of await chrome.tabs.query({})) await chrome.tabs.setZoom(tab.id, factor);
};
