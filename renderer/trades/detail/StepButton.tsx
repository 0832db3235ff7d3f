/*
 * Steps to the next or previous trade, and is disabled when the caller gives no `onStep`.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { IconButton } from '../../kit/buttons/IconButton';

type StepButtonProps = { direction: 'previous' | 'next'; onStep?: () => void };

export function StepButton({ direction, onStep }: StepButtonProps) {
  const isNext = direction === 'next';
  const label = isNext ? 'Next trade' : 'Previous trade';
  return (
    <IconButton
      icon={isNext ? ChevronRight : ChevronLeft}
      label={label}
      title={`${label} (${isNext ? '→' : '←'})`}
      disabled={!onStep}
      onClick={(event) => {
        // Keeps the click from also reaching React handlers on the elements around the button.
        event.stopPropagation();
        onStep?.();
      }}
    />
  );
}
