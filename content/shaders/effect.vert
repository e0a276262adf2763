#include "common.glsl"

layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec2 aSpot;
layout(location = 2) in vec4 aTone;
layout(location = 3) in vec4 aPaint;  // look, shine, seed, fade
out vec2 vSpot;
out vec3 vWorld;
out vec4 vTone;
flat out vec4 vPaint;
void main() {
    vSpot = aSpot;
    vWorld = aPlace;
    vTone = vec4(toLinear(aTone.rgb), aTone.a);
    vPaint = aPaint * 255.0;
    gl_Position = viewProjection * vec4(aPlace, 1.0);
}
