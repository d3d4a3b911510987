/*
 * Opens the site for the test project, provides its address under 'address', and returns its close
 * function as the teardown.
 */
import type { TestProject } from 'vitest/node';
import { openSite } from '../../tools/site.mjs';

declare module 'vitest' {
  interface ProvidedContext {
    address: string;
  }
}

export default async function (project: TestProject): Promise<() => Promise<void>> {
  const site = await openSite();
  project.provide('address', site.address);
  return site.close;
}
