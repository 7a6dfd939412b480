// A piece of torn card. Along the tear, whose distance is the third part of the shape, its light core shows behind a
// charred rim. Embers in there die, each piece at its own moment, which is the fourth part.
uniform vec4 _Embers;  // 1 at first, 0 when all are out
#include "Noise"
#include "Lamps"

void Paint() {
    vec4 picture = any(greaterThan(abs(local), shape.xy)) ? vec4(0.0) : Pick(uv);
    vec3 rgb = color.rgb * picture.rgb;
#ifdef IS_PAINTED
    rgb = Painted(rgb, local);
#endif
    rgb = WithoutLamps(rgb, picture.rgb, 0.0);
    float tear = shape.z, pixel = max(fwidth(tear), 1e-4);
    float core = 1.8 + 3.6 * Clouds(local * 0.3), rim = 0.9 + 0.8 * Noise(local * 0.8);
    rgb *= mix(0.55, 1.0, smoothstep(core, core + 1.6, tear));  // the paint stands a little above its core
    float card = smoothstep(0.6, 0.95, picture.a);  // its shadow does not tear
    rgb = mix(rgb, vec3(0.91, 0.81, 0.63), card * (1.0 - smoothstep(core - pixel, core + pixel, tear)));
    float charred = card * (1.0 - smoothstep(rim - pixel, rim + pixel, tear));
    rgb = mix(rgb, vec3(0.17, 0.09, 0.08), charred);
    float heat = clamp((_Embers.x * 1.5 - shape.w * 0.5) * 2.0, 0.0, 1.0);
    rgb += vec3(0.9, 0.42, 0.12) * heat * charred * smoothstep(0.45, 0.7, Noise(local * 0.17 + 3.0));
    result = vec4(min(rgb, 1.0), color.a * picture.a) * Tint;
}
