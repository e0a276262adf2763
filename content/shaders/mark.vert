#include "common.glsl"

layout(location = 0) in vec4 iPlace;  // x, z, half sizes
layout(location = 1) in vec4 iLight;  // shade
layout(location = 2) in vec4 iTurn;   // cos, sin, soft
out vec2 vCorner;
flat out vec4 vLight;
flat out float vSoft;
void main() {
    vec2 c = vec2(gl_VertexID % 2 == 0 ? -1.0 : 1.0, gl_VertexID / 2 == 0 ? -1.0 : 1.0);
    vCorner = c;
    vLight = iLight;
    vSoft = iTurn.z;
    vec2 p = c * iPlace.zw;
    p = vec2(p.x * iTurn.x + p.y * iTurn.y, -p.x * iTurn.y + p.y * iTurn.x);
    gl_Position = vec4((iPlace.xy + p - groundMap.xy) * groundMap.z * 2.0, 0.0, 1.0);
}
