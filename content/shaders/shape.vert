#include "common.glsl"

layout(location = 0) in vec3 aCorner;
layout(location = 1) in vec3 aInset;
layout(location = 2) in vec3 aNormal;
layout(location = 3) in vec4 iPlace;     // amount
layout(location = 4) in vec4 iSize;      // seed
layout(location = 5) in vec4 iTaper;     // shear, bevel
layout(location = 6) in vec4 iMain;      // look + 8 * form
layout(location = 7) in vec4 iSecond;
layout(location = 8) in vec4 iRotation;
out vec3 vWorld;
out vec3 vNormal;
out vec3 vLocal;
out vec3 vFace;
flat out vec3 vSize;
flat out vec3 vMain;
flat out vec3 vSecond;
flat out vec4 vLook;  // look, amount, seed, a sign's number of letters
invariant gl_Position;  // hiders are drawn twice, with exactly the same depth
vec3 turn(vec4 q, vec3 v) { return v + 2.0 * cross(q.xyz, cross(q.xyz, v) + q.w * v); }
void main() {
    vec3 size = iSize.xyz;
    float bevel = min(iTaper.w, 0.5 * min(size.x, min(size.y, size.z)));
    vec3 p = aCorner * size * 0.5 - aInset * bevel;
    float t = p.y / max(size.y, 1e-6) + 0.5;
    p.xz *= mix(vec2(1.0), iTaper.xy, t);
    p.z += iTaper.z * t;
    vec3 n = aNormal;
    n.y -= (abs(n.x) * size.x * 0.5 * (iTaper.x - 1.0) + abs(n.z) * size.z * 0.5 * (iTaper.y - 1.0) + n.z * iTaper.z) / max(size.y, 1e-6);
    int both = int(iMain.a * 255.0 + 0.5), look = both % 8, form = both / 8;
    if (look == SurfaceLeaf && form == SolidBall) {  // turns each crown differently
        float angle = dot(iPlace.xyz, vec3(2.1, 5.3, 1.7));
        mat2 about = mat2(cos(angle), sin(angle), -sin(angle), cos(angle));
        p.xz = about * p.xz;
        n.xz = about * n.xz;
    }
    vWorld = iPlace.xyz + turn(iRotation, p);
    vNormal = turn(iRotation, normalize(n));
    if (look == SurfaceLeaf) {  // each clump of leaves sways at its own rhythm, more the higher it is
        float sway = (1.0 - iPlace.w) * sun.w * clamp((iPlace.y - sky.w) * 0.15, 0.0, 1.0), time = eye.w * (1.1 + sun.w * 2.0) + dot(iPlace.xyz, vec3(0.9, 1.7, 0.6));
        vWorld.xz += sway * vec2(0.5 + 0.5 * sin(time), 0.4 * sin(time * 1.7));
    }
    vLocal = p;
    vFace = aNormal;
    vSize = size;
    vMain = toLinear(iMain.rgb);
    if (look == SurfaceLeaf) {  // each tree has its own shade of green
        vMain *= mix(vec3(1.14, 1.01, 0.84), vec3(0.82, 0.95, 1.06), hash(vec2(floor(iSize.w * 5.0), 3.0)));
    }
    vSecond = toLinear(iSecond.rgb);
    vLook = vec4(float(look), iPlace.w, iSize.w, iSecond.a * 255.0);
    gl_Position = viewProjection * vec4(vWorld, 1.0);
}
