#include "common.glsl"

layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec4 aMain;
layout(location = 3) in vec4 aLook;  // look, amount, see-through
out vec3 vWorld;
out vec3 vNormal;
out vec3 vLocal;
out vec3 vFace;
flat out vec3 vSize;
flat out vec3 vMain;
flat out vec3 vSecond;
flat out vec4 vLook;
void main() {
    vWorld = aPlace;
    vNormal = aNormal;
    vLocal = aPlace;
    vFace = vec3(0, 1, 0);
    vSize = vec3(1);
    vMain = toLinear(aMain.rgb);
    vSecond = vMain;
    vLook = vec4(aLook.x, aLook.y, 0.0, 0.0);
    gl_Position = viewProjection * vec4(aPlace, 1.0);
}
