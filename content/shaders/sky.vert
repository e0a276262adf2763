#include "common.glsl"

out vec3 vDirection;
void main() {
    vec2 p = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    vDirection = (inverseView * vec4(p, 1.0, 0.0)).xyz;
    gl_Position = vec4(p, 1.0, 1.0);
}
