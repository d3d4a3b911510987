/*
 * Forwards four component stages to plain function fields that can be swapped while the component
 * lives. Each stage has a single slot, so a setter replaces the earlier callback and null silences
 * it. Nothing is replayed for a stage that has already passed.
 */
import { Component } from '#engine/scene/Component';

type Hook = (() => void) | null;

/** Hands the engine's life-cycle calls of a component on to whoever set the callbacks. */
export class LifeCycleMonitor extends Component {
  fOnLoad: Hook = null;
  fStart: Hook = null;
  fUpdate: ((dt: number) => void) | null = null;
  fOnDestroy: Hook = null;

  setOnLoadCallback(fn: Hook): void {
    this.fOnLoad = fn;
  }
  setStartCallback(fn: Hook): void {
    this.fStart = fn;
  }
  setUpdateCallback(fn: ((dt: number) => void) | null): void {
    this.fUpdate = fn;
  }
  setOnDestroyCallback(fn: Hook): void {
    this.fOnDestroy = fn;
  }

  override onLoad(): void {
    this.fOnLoad?.();
  }
  override start(): void {
    this.fStart?.();
  }
  override update(dt: number): void {
    this.fUpdate?.(dt);
  }
  override onDestroy(): void {
    this.fOnDestroy?.();
  }
}
