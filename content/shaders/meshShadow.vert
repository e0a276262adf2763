#include "common.glsl"

layout(location = 0) in vec3 aPlace;
void main() { gl_Position = shadowMatrix * vec4(aPlace, 1.0); }
