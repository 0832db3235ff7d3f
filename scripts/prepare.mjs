// Makes a fresh checkout ready: packages, the browser that shows the window, and the built program.
// Runs before anything is installed, so it uses nothing but Node itself.
import { spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const ROOT = dirname(dirname(fileURLToPath(import.meta.url)));

const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge'];
const BUILD_TOOLS = ['python3', 'make', 'g++'];
const SOURCES = ['shared', 'bridge', 'main', 'renderer', 'vite.config.ts', 'vite.main.config.ts', 'package-lock.json'];

export function prepare() {
  checkNode();
  installPackages();
  installBrowser();
}

/** Runs a command in the checkout; a failure ends this process with the command's exit code. */
export function run(command, args, options = {}) {
  const code = tryRun(command, args, options);
  if (code !== 0) process.exit(code);
}

export function build() {
  const built = newest(join(ROOT, 'dist'), Math.min);
  if (built > Math.max(...SOURCES.map((source) => newest(join(ROOT, source), Math.max)))) return;
  run('npm', ['run', '--silent', 'build', '--', '--logLevel', 'warn']);
}

function checkNode() {
  const [major = 0, minor = 0] = process.versions.node.split('.').map(Number);
  if ((major === 20 && minor >= 19) || (major === 22 && minor >= 12) || major > 22) return;
  stop(`Kestrune needs Node.js 20.19, or 22.12 or later; this is ${process.versions.node}.`);
}

function installPackages() {
  const lock = readFileSync(join(ROOT, 'package-lock.json'), 'utf8');
  const mark = join(ROOT, 'node_modules', '.kestrune-lock');
  const current = existsSync(mark) && readFileSync(mark, 'utf8') === lock;
  if (!current) {
    console.log('Installing packages…');
    run('npm', ['ci', '--ignore-scripts', '--no-audit', '--no-fund', '--loglevel', 'error']);
  }
  if (!databaseLoads()) buildDatabase();
  if (!current) writeFileSync(mark, lock);
}

/** The database comes prebuilt where it can be downloaded; elsewhere it is compiled, which takes about two minutes. */
function buildDatabase() {
  console.log('Preparing the database (may take two minutes)…');
  const rebuild = ['rebuild', 'better-sqlite3', '--no-audit', '--no-fund', '--loglevel', 'error'];
  if (tryRun('npm', rebuild, { stdio: 'ignore' }) === 0 && databaseLoads()) return;
  const missing = BUILD_TOOLS.filter((tool) => !onPath(tool));
  if (missing.length > 0) installSystem(missing);
  run('npm', rebuild);
  if (!databaseLoads()) stop('The database package could not be built.');
}

function databaseLoads() {
  const script = "new (require('better-sqlite3'))(':memory:').close()";
  return (
    existsSync(join(ROOT, 'node_modules', 'better-sqlite3')) &&
    spawnSync(process.execPath, ['-e', script], { cwd: ROOT, stdio: 'ignore' }).status === 0
  );
}

function installBrowser() {
  // Windows brings Edge, and the program itself says what is missing on a Mac.
  if (process.platform !== 'linux' || BROWSERS.some(onPath)) return;
  installSystem(['chromium', 'fonts-liberation']);
}

function installSystem(packages) {
  const list = packages.join(' ');
  if (process.platform !== 'linux' || process.getuid?.() !== 0 || !onPath('apt-get')) {
    stop(`Please install ${list} and start again.`);
  }
  console.log(`Installing ${list}…`);
  const options = {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  };
  run('apt-get', ['update', '-qq'], options);
  run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages], options);
}

function tryRun(command, args, options) {
  // On Windows npm is a script, which only a shell can start; the arguments are constants of this file.
  const shell = process.platform === 'win32' && (command === 'npm' || command === 'npx');
  const result = spawnSync(command, args, { cwd: ROOT, stdio: 'inherit', shell, ...options });
  return result.status ?? 1;
}

function onPath(command) {
  return (process.env.PATH ?? '').split(delimiter).some((folder) => {
    try {
      accessSync(join(folder, command), constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}

function newest(path, pick) {
  if (!existsSync(path)) return 0;
  const state = statSync(path);
  if (!state.isDirectory()) return state.mtimeMs;
  const times = readdirSync(path).map((entry) => newest(join(path, entry), pick));
  return times.length === 0 ? 0 : pick(...times);
}

function stop(message) {
  console.error(message);
  process.exit(1);
}
