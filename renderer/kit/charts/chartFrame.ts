import { createContext } from 'react';

/** Whether a chart is drawn small in its page or large in a pop-up, and the way to the other. */
type ChartFrame = {
  large: boolean;
  /** Whether it shows what was chosen before. */
  isOutdated?: boolean;
  onExpand?: () => void;
  onClose?: () => void;
};

export const ChartFrameContext = createContext<ChartFrame>({ large: false });
