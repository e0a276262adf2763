#include "common.glsl"

layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec4 aTone;
out vec4 vTone;
void main() {
    vTone = aTone;
    gl_Position = viewProjection * vec4(aPlace, 1.0);
}
