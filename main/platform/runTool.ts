import { execFile } from 'node:child_process';

export type ToolResult = { code: number; output: string; errors: string };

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
    const tool = execFile(program, args, options, (error, output, errors) => {
      process.off('exit', end);
      if (error === null) resolve({ code: 0, output, errors });
      else if (typeof error.code === 'number') resolve({ code: error.code, output, errors });
      else reject(error.code === 'ENOENT' ? new Error(`The program ${program} is missing.`) : error);
    });
    // A dialog must not outlive the program that it belongs to.
    const end = () => tool.kill();
    process.once('exit', end);
  });
}

export type RunTool = typeof runTool;
