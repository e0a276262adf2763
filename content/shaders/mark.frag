#include "common.glsl"

in vec2 vCorner;
flat in vec4 vLight;
flat in float vSoft;
layout(location = 0) out vec4 color;
void main() {
    vec2 a = smoothstep(vec2(1.0), vec2(1.0 - max(vSoft, 0.02)), abs(vCorner));
    float round_ = max(1.0 - dot(vCorner, vCorner), 0.0);
    float much = vSoft >= 0.99 ? round_ * round_ : a.x * a.y;
    color = vec4(toLinear(vLight.rgb) * much, 1.0 - vLight.a * much);
}
