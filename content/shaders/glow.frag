#include "common.glsl"

in vec2 vCorner;
flat in vec4 vLight;
layout(location = 0) out vec4 color;
void main() {
    float d = length(vCorner);
    float a = max(1.0 - d, 0.0);
    color = vec4(vLight.rgb * abs(vLight.a) * (a * a * a * 0.55 + 0.8 * smoothstep(0.22, 0.08, d) * step(0.0, vLight.a)), 0.0);
}
