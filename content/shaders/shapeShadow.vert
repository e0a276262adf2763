#include "common.glsl"

layout(location = 0) in vec3 aCorner;
layout(location = 3) in vec4 iPlace;
layout(location = 4) in vec4 iSize;
layout(location = 5) in vec4 iTaper;
layout(location = 8) in vec4 iRotation;
vec3 turn(vec4 q, vec3 v) { return v + 2.0 * cross(q.xyz, cross(q.xyz, v) + q.w * v); }
void main() {
    vec3 p = aCorner * iSize.xyz * 0.5;
    float t = p.y / max(iSize.y, 1e-6) + 0.5;
    p.xz *= mix(vec2(1.0), iTaper.xy, t);
    p.z += iTaper.z * t;
    gl_Position = shadowMatrix * vec4(iPlace.xyz + turn(iRotation, p), 1.0);
}
