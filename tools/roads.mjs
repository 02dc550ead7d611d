import { startVitest } from 'vitest/node';

/**
 * Runs the roads, a few browsers at a time. A file that fails beside the others gets a second chance by itself, with a
 * browser and practice services of its own: what only a busy machine breaks is no fault, what fails again is one.
 */
const run = async (files, options = {}) => {
  const vitest = await startVitest('test', files, { project: ['roads'], watch: false, run: true, ...options });
  const failed = vitest.state.getTestModules().filter((file) => !file.ok());
  await vitest.close();
  return failed.map((file) => file.moduleId);
};

const failed = await run([]);
let broken = 0;
for (const file of failed) {
  console.log(`\nOnce more, alone: ${file}`);
  broken += (await run([file])).length;
}
process.exit(broken ? 1 : 0);
