#include "common.glsl"

in vec4 vTone;
layout(location = 0) out vec4 color;
void main() { color = vTone; }
