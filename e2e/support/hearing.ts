import type { Page } from '@playwright/test';

declare global {
  var microphones: { analyser: AnalyserNode; samples: Float32Array<ArrayBuffer> }[];
}

/** Lets a test hear what the page sounds like. Before the app is opened. */
export const listen = (page: Page) =>
  page.addInitScript(() => {
    globalThis.microphones = [];
    const connect = AudioNode.prototype.connect;
    const heard = new WeakMap<BaseAudioContext, AnalyserNode>();
    AudioNode.prototype.connect = function (this: AudioNode, ...to: [AudioNode]) {
      const { context } = this;
      if (context instanceof AudioContext && to[0] === context.destination) {
        const analyser = heard.get(context) ?? new AnalyserNode(context, { fftSize: 32768 });
        if (!heard.has(context)) {
          heard.set(context, analyser);
          const samples = new Float32Array(analyser.fftSize);
          globalThis.microphones.push({ analyser, samples });
        }
        Reflect.apply(connect, this, [analyser]);
      }
      return Reflect.apply(connect, this, to);
    } as typeof connect;
  });

/** What the page has just sounded like, one stretch for each context that runs. */
export const hear = (page: Page) =>
  page.evaluate(() =>
    globalThis.microphones
      .filter(({ analyser }) => analyser.context.state === 'running')
      .map(({ analyser, samples }) => {
        analyser.getFloatTimeDomainData(samples);
        return { sampleRate: analyser.context.sampleRate, samples: Array.from(samples) };
      }),
  );
