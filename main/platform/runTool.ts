import { execFile } from 'node:child_process';

export type ToolResult = { code: number; output: string };

/**
 * Runs one of the system's own programs with its arguments as they are, never through a shell, and answers its exit
 * code and what it printed. Rejects when the program isn't there.
 */
export function runTool(
  program: string,
  args: readonly string[],
  environment: Record<string, string> = {},
): Promise<ToolResult> {
  return new Promise((resolve, reject) => {
    const options = { env: { ...process.env, ...environment }, windowsHide: true, maxBuffer: 16 * 1024 * 1024 };
    execFile(program, args, options, (error, output) => {
      if (error === null) resolve({ code: 0, output });
      else if (typeof error.code === 'number') resolve({ code: error.code, output });
      else reject(error);
    });
  });
}

export type RunTool = typeof runTool;
