#include "common.glsl"

in vec3 vDirection;
layout(location = 0) out vec4 color;
// The moon, low over the avenue, where it is visible; with its seas, and a bright glow around it.
vec3 moon(vec2 at) {
    vec2 m = (at - vec2(0.040, 0.285)) / 0.038;
    float far = length(m);
    float seas = smoothstep(0.42, 0.30, length(m - vec2(0.30, 0.28))) + smoothstep(0.30, 0.20, length(m - vec2(-0.35, 0.10)))
               + smoothstep(0.26, 0.16, length(m - vec2(0.05, -0.45))) + smoothstep(0.15, 0.08, length(m - vec2(-0.30, 0.60)));
    return vec3(1.7, 1.6, 1.3) * (1.0 - 0.22 * seas) * smoothstep(1.0, 0.94, far) + vec3(0.10, 0.11, 0.17) / (1.0 + 0.5 * far * far);
}

void main() {
    vec3 d = normalize(vDirection);
    float up = max(d.y, 0.0);
    vec3 c = mix(air(d), zenith.rgb, clamp(1.0 - pow(1.0 - up, 3.2), 0.0, 1.0));
    float s = max(dot(d, sunDirection.xyz), 0.0);
    float day = 1.0 - smoothstep(0.85, 1.0, light.x);
    vec3 disc = sun.rgb * day * (1.0 - 0.9 * light.w);
    if (d.y > 0.01) {
        vec2 p = vec2(d.x, d.z * 1.25) / (d.y + 0.22) + eye.w * 0.002;
        float n = noise(p * 1.3) * 0.52 + noise(p * 2.7 + 3.0) * 0.26 + noise(p * 5.6 + 9.0) * 0.14 + noise(p * 11.0) * 0.08;
        float cloud = smoothstep(0.41 - 0.36 * light.w, 0.66 - 0.20 * light.w, n) * smoothstep(0.01, 0.20, d.y);
        // Lit from the sun's side, and slightly darker where it is thick.
        vec3 white = sky.rgb * 0.80 + horizon.rgb * 0.25 + sun.rgb * day * (0.12 + 0.10 * s * s) + shine.rgb * 0.35 * s;
        white *= 1.0 - 0.16 * smoothstep(0.55, 0.85, n) - 0.25 * light.w;
        float much = cloud * mix(0.80, 0.20, smoothstep(0.6, 1.0, light.x));
        c = mix(c, white, much);
        disc *= 1.0 - 0.7 * much;
        if (light.x > 0.8) {
            // Stars: one in each cell of an even grid over the whole sky, round and with its own brightness.
            float row = (floor(d.y * 34.0) + 0.5) / 34.0;  // the same for a whole row, or they would slant
            vec2 q = vec2(atan(d.x, d.z) * 32.0 * max(sqrt(max(1.0 - row * row, 0.0)), 0.25), d.y * 34.0), cell = floor(q);
            vec2 at = vec2(hash(cell), hash(cell + 7.0)) * 0.7 + 0.15;
            float bright = hash(cell + 3.0);
            float size = 0.032 + 0.040 * bright;
            float night = smoothstep(0.8, 1.0, light.x) * (1.0 - light.w) * (1.0 - 0.8 * cloud);
            float star = step(0.62, hash(cell + 11.0)) * smoothstep(size, size * 0.3, length(q - cell - at));
            c += star * night * smoothstep(0.08, 0.3, d.y) * vec3(0.75, 0.8, 1.0) * (0.25 + 0.75 * bright * bright);
            if (d.z < 0.0) c += night * moon(d.xy);
        }
    }
    c += disc * (smoothstep(0.99905, 0.99925, s) * 3.0 + 0.10 * pow(s, 250.0) + 0.045 * pow(s, 24.0));
    color = vec4(toScreen(c), 1.0);
}
