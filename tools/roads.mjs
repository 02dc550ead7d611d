import { startVitest } from 'vitest/node';

/**
 * Runs the roads, a few browsers at a time. A file that fails beside the others is run again by itself, with a browser and
 * practice services of its own: what only a busy machine breaks is no fault, what fails three times is one.
 */
const run = async (files, options = {}) => {
  const vitest = await startVitest('test', files, { project: ['roads'], watch: false, run: true, ...options });
  const failed = vitest.state.getTestModules().filter((file) => !file.ok());
  await vitest.close();
  return failed.map((file) => file.moduleId);
};

const failed = await run([]);
let broken = failed;
for (let round = 0; round < 2 && broken.length; round++) {
  const again = broken;
  broken = [];
  for (const file of again) {
    console.log(`\nOnce more, alone: ${file}`);
    broken.push(...(await run([file])));
  }
}
process.exit(broken.length ? 1 : 0);
