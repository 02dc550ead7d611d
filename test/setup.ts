import { beforeEach, vi } from 'vitest';
import { fake } from './phone';

window.workbenchShell = { connect: () => fake.phone };
vi.spyOn(console, 'log').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});
beforeEach(() => fake.reset());
