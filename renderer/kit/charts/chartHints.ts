/** Ends the hint of a chart whose columns open trades. */
export const CLICK_HINT = ' Click a part of the chart to see its trades.';

/** Ends the hint of an enlarged chart that moves and zooms. */
export const ZOOM_HINT =
  ' Scroll to zoom; drag to move; drag the values or the axis below to stretch them; right-click to fit everything again.';
