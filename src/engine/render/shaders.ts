/*
 * Builds and caches the PixiJS shaders for batched drawing. The source is put together from the
 * shader's name: the variants share projection, tint and choice of texture, and 'sweep' adds
 * attributes for a band of light or fog. `shaderFor` joins both halves and keeps the result under
 * the name alone, so the texture count of a name's first call stays built into its source.
 */
import { GlProgram, getBatchSamplersUniformGroup, Shader } from 'pixi.js';

export const SHADERS = ['plain', 'grey', 'sweep'] as const;
export type ShaderName = (typeof SHADERS)[number];

/**
 * The first number of aFlagsAndTexture is a sum: 1 snaps the vertex to whole device pixels, 2
 * makes it additive, 3 does both. Snapping on 200 pixels takes 0.013 to 101.3, rounds to 101 and
 * gives back 0.01.
 */
const vertex = (name: ShaderName): string => `#version 300 es
  in vec2 aPosition;
  in vec2 aUV;
  in vec4 aColor;
  in vec2 aFlagsAndTexture;
  uniform mat3 uProjectionMatrix;
  uniform mat3 uWorldTransformMatrix;
  uniform vec4 uWorldColorAlpha;
  uniform vec2 uResolution;
  out vec2 vUV;
  out vec4 vColor;
  flat out int vTexture;
  ${
    name === 'sweep'
      ? `
  in vec2 aPlace;
  in vec4 aLight;
  in vec4 aLine;
  out vec2 vPlace;
  flat out vec4 vLight;
  flat out vec4 vLine;`
      : ''
  }
  void main() {
    vec2 at = (uProjectionMatrix * uWorldTransformMatrix * vec3(aPosition, 1.0)).xy;
    bool crisp = mod(aFlagsAndTexture.x, 2.0) > 0.5;
    if (crisp) at = floor((at * 0.5 + 0.5) * uResolution + 0.5) / uResolution * 2.0 - 1.0;
    gl_Position = vec4(at, 0.0, 1.0);
    vUV = aUV;
    vColor = vec4(aColor.rgb * aColor.a, aColor.a) * uWorldColorAlpha;
    // light that covers nothing adds itself to what is below
    if (aFlagsAndTexture.x > 1.5) vColor.a = 0.0;
    vTexture = int(aFlagsAndTexture.y);
    ${name === 'sweep' ? 'vPlace = aPlace; vLight = aLight; vLine = aLine;' : ''}
  }
`;

/**
 * Each snippet works on `color` after the tint, with alpha already multiplied in. In 'sweep',
 * vLine holds direction, width and flags: with a direction of length 1 and a width of 40, the soft
 * band has half its light 10 away from the middle and none at 20.
 */
const LOOKS: Record<ShaderName, string> = {
  plain: '',
  grey: 'color.rgb = vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11)));',
  sweep: `
    float away = abs(dot(vPlace, vLine.xy)) / (vLine.z * 0.5);
    int flags = int(vLine.w);
    float shine = (flags & 1) != 0 ? 1.0 - smoothstep(0.0, 1.0, away) : step(away, 1.0);
    float cover = (flags & 2) != 0 ? color.a : vColor.a;
    float light = shine * vLight.a * cover;
    // fog hides the picture, light brightens it
    color = (flags & 4) != 0 ? mix(color, vec4(vLight.rgb * cover, cover), shine * vLight.a)
                             : vec4(color.rgb + vLight.rgb * light, max(color.a, light));`,
};

/** Slightly sharper than the card would choose for pictures shown small. */
const BIAS = '-0.6';

/**
 * GLSL ES 3.00 indexes an array of samplers by constants only, hence one case per texture.
 * vTexture must stay below `textures`, or `color` is never set.
 */
const fragment = (name: ShaderName, textures: number): string => `#version 300 es
  in vec2 vUV;
  in vec4 vColor;
  flat in int vTexture;
  uniform sampler2D uTextures[${textures}];
  ${name === 'sweep' ? 'in vec2 vPlace; flat in vec4 vLight; flat in vec4 vLine;' : ''}
  out vec4 finalColor;
  void main() {
    vec4 color;
    switch (vTexture) {
      ${Array.from({ length: textures }, (_, i) => `case ${i}: color = texture(uTextures[${i}], vUV, ${BIAS}); break;`).join('\n      ')}
    }
    color *= vColor;
    ${LOOKS[name]}
    finalColor = color;
  }
`;

const made = new Map<ShaderName, Shader>();

export const shaderFor = (name: ShaderName, textures: number): Shader => {
  let shader = made.get(name);
  if (!shader) {
    const glProgram = new GlProgram({
      name,
      vertex: vertex(name),
      fragment: fragment(name, textures),
      // half precision is too coarse for places in a large atlas
      preferredFragmentPrecision: 'highp',
    });
    shader = new Shader({ glProgram, resources: { batchSamplers: getBatchSamplersUniformGroup(textures) } });
    made.set(name, shader);
  }
  return shader;
};
