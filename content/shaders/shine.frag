#include "common.glsl"

// Lamps, windows and signs have a halo at night, and a wet street mirrors them. This is calculated at an eighth of the
// picture's size, in steps: GATHER, ALONG, then UP and MIRROR.

uniform sampler2D picture;
uniform vec3 skyline;  // height of the horizon in the picture; the picture's height at a distance of 1 m; strength
layout(location = 0) out vec4 color;

void main() {
    vec3 sum = vec3(0.0);
#ifdef GATHER
    vec2 step_ = 2.0 / vec2(textureSize(picture, 0));
    vec2 at = floor(gl_FragCoord.xy) * 4.0 * step_;
    for (int y = 0; y < 4; ++y) {
        for (int x = 0; x < 4; ++x) {
            vec3 c = texture(picture, at + (vec2(x, y) + 0.5) * step_).rgb;
            sum += c * c * smoothstep(0.50, 0.95, max(c.r, max(c.g, c.b)));
        }
    }
    sum *= skyline.z / 16.0;
#else
    vec2 size = vec2(textureSize(picture, 0));
#ifdef MIRROR
    // High and near lights are mirrored further below the horizon than they are above it.
    vec2 at = vec2(gl_FragCoord.x / size.x, gl_FragCoord.y / size.y - 1.0);
    float up = 2.0 * skyline.x - at.y, all = 0.0;
    for (int i = 0; i < 10; ++i) {
        float lower = 0.03 + 0.034 * float(i), much = 1.0 - float(i) / 13.0;
        float y = up - lower / skyline.y;
        sum += much * texture(picture, vec2(at.x, y)).rgb * smoothstep(1.0, 0.9, y);
        all += much;
    }
    sum *= smoothstep(0.0, 0.02, skyline.x - at.y) * 7.0 / all;
#else
#ifdef ALONG
    vec2 way = vec2(1.0 / size.x, 0.0);
#else
    vec2 way = vec2(0.0, 1.0 / size.y);
#endif
    vec2 at = gl_FragCoord.xy / size;
    // Each of the outer reads covers two texels at once.
    const vec4 much = vec4(0.17, 0.27, 0.11, 0.035);
    sum = texture(picture, at).rgb * much.x;
    for (int i = 1; i < 4; ++i) {
        vec2 off = way * (2.0 * float(i) - 0.5);
        sum += much[i] * (texture(picture, at + off).rgb + texture(picture, at - off).rgb);
    }
#ifdef UP
    sum *= 0.5;
#endif
#endif
#endif
    color = vec4(sum, 1.0);
}
