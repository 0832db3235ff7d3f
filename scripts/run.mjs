// Runs an installed package's command with the program's own Node: node scripts/run.mjs vitest run shared/time
import { runPackage } from './prepare.mjs';

runPackage(...process.argv.slice(2));
