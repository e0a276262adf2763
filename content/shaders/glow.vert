#include "common.glsl"

layout(location = 0) in vec4 iPlace;  // size
layout(location = 1) in vec4 iLight;
out vec2 vCorner;
flat out vec4 vLight;
void main() {
    vec2 c = vec2(gl_VertexID % 2 == 0 ? -1.0 : 1.0, gl_VertexID / 2 == 0 ? -1.0 : 1.0);
    vCorner = c;
    float d = distance(eye.xyz, iPlace.xyz);
    float f = clamp((d - fog.x) * fog.y, 0.0, 1.0);
    // Right beside the camera, the lights of a patrol car would flash over half the picture.
    float near = iLight.a < 0.0 ? 1.0 : min(d / (2.5 * iPlace.w), 1.0);
    vLight = vec4(toLinear(iLight.rgb), iLight.a * near * near * (1.0 - 0.8 * f * fog.z));
    vec4 p = viewProjection * vec4(iPlace.xyz + normalize(eye.xyz - iPlace.xyz) * 0.25, 1.0);
    float aspect = length(vec3(viewProjection[0][0], viewProjection[1][0], viewProjection[2][0])) / length(vec3(viewProjection[0][1], viewProjection[1][1], viewProjection[2][1]));
    float tall = length(vec3(viewProjection[0][1], viewProjection[1][1], viewProjection[2][1]));
    p.xy += c * iPlace.w * tall * vec2(aspect, 1.0);
    gl_Position = p;
}
