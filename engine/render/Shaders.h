#pragma once

// The look of the world. One fragment program for everything solid; shapes and meshes differ in how corners are placed.

namespace engine::shaders {

inline constexpr const char* Common = R"(#version 300 es
precision highp float;
precision highp int;
precision highp sampler2DShadow;
layout(std140) uniform Frame {
    mat4 viewProjection;
    mat4 shadowMatrix;
    mat4 inverseView;      // from the corner of the picture to a direction
    vec4 eye;              // w: time
    vec4 sunDirection;     // w: 1 when there are shadows
    vec4 sun;              // colours are linear, times their strength
    vec4 sky;
    vec4 ground;
    vec4 zenith;
    vec4 horizon;
    vec4 shine;
    vec4 fog;              // start, 1 / (end - start), most, height
    vec4 light;            // lamps, exposure, wet, clouds
    vec4 groundMap;        // middle x, z; 1 / side; 1 when there is one
};
vec3 toLinear(vec3 c) { return c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878); }
vec3 air(vec3 d) {
    vec3 flat_ = normalize(vec3(d.x, d.y * 0.5, d.z));
    float s = max(dot(flat_, sunDirection.xyz), 0.0);
    return horizon.rgb + shine.rgb * s * s * s * s;
}
vec3 toScreen(vec3 c) {
    vec3 x = c * light.y;
    x = clamp(x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0);
    return pow(x, vec3(1.0 / 2.2));
}
float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float noise(vec2 p) {
    vec2 i = floor(p), f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}
)";

inline constexpr const char* ShapeVertex = R"(
layout(location = 0) in vec3 aCorner;
layout(location = 1) in vec3 aInset;
layout(location = 2) in vec3 aNormal;
layout(location = 3) in vec4 iPlace;     // bevel
layout(location = 4) in vec4 iRotation;
layout(location = 5) in vec4 iSize;      // shear
layout(location = 6) in vec4 iTaper;     // amount, look + 8 * form
layout(location = 7) in vec4 iMain;
layout(location = 8) in vec4 iSecond;
layout(location = 9) in float iSeed;
out vec3 vWorld;
out vec3 vNormal;
out vec3 vLocal;
out vec3 vFace;
flat out vec3 vSize;
flat out vec3 vMain;
flat out vec3 vSecond;
flat out vec4 vLook;  // look, amount, seed, form
vec3 turn(vec4 q, vec3 v) { return v + 2.0 * cross(q.xyz, cross(q.xyz, v) + q.w * v); }
void main() {
    vec3 size = iSize.xyz;
    float bevel = min(iPlace.w, 0.5 * min(size.x, min(size.y, size.z)));
    vec3 p = aCorner * size * 0.5 - aInset * bevel;
    float t = p.y / max(size.y, 1e-6) + 0.5;
    p.xz *= mix(vec2(1.0), iTaper.xy, t);
    p.z += iSize.w * t;
    vec3 n = aNormal;
    n.y -= (abs(n.x) * size.x * 0.5 * (iTaper.x - 1.0) + abs(n.z) * size.z * 0.5 * (iTaper.y - 1.0) + n.z * iSize.w) / max(size.y, 1e-6);
    vWorld = iPlace.xyz + turn(iRotation, p);
    vNormal = turn(iRotation, normalize(n));
    vLocal = p;
    vFace = aNormal;
    vSize = size;
    vMain = toLinear(iMain.rgb);
    vSecond = toLinear(iSecond.rgb);
    float form = floor(iTaper.w / 8.0);
    vLook = vec4(iTaper.w - 8.0 * form, iTaper.z, iSeed, form);
    gl_Position = viewProjection * vec4(vWorld, 1.0);
}
)";

inline constexpr const char* ShapeShadowVertex = R"(
layout(location = 0) in vec3 aCorner;
layout(location = 3) in vec4 iPlace;
layout(location = 4) in vec4 iRotation;
layout(location = 5) in vec4 iSize;
layout(location = 6) in vec4 iTaper;
vec3 turn(vec4 q, vec3 v) { return v + 2.0 * cross(q.xyz, cross(q.xyz, v) + q.w * v); }
void main() {
    vec3 p = aCorner * iSize.xyz * 0.5;
    float t = p.y / max(iSize.y, 1e-6) + 0.5;
    p.xz *= mix(vec2(1.0), iTaper.xy, t);
    p.z += iSize.w * t;
    gl_Position = shadowMatrix * vec4(iPlace.xyz + turn(iRotation, p), 1.0);
}
)";

inline constexpr const char* MeshVertex = R"(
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
)";
inline constexpr const char* MeshShadowVertex = R"(
layout(location = 0) in vec3 aPlace;
void main() { gl_Position = shadowMatrix * vec4(aPlace, 1.0); }
)";
inline constexpr const char* ShadowFragment = R"(
void main() {}
)";

inline constexpr const char* SolidFragment = R"(
in vec3 vWorld;
in vec3 vNormal;
in vec3 vLocal;
in vec3 vFace;
flat in vec3 vSize;
flat in vec3 vMain;
flat in vec3 vSecond;
flat in vec4 vLook;
uniform sampler2DShadow shadowMap;
uniform sampler2D groundLight;
uniform float opacity;
layout(location = 0) out vec4 color;

// How much of the pixel lies inside an edge that is `d` metres away; `w`: the pixel's size in metres.
float inside(float d, float w) { return clamp(0.5 - d / max(w, 1e-4), 0.0, 1.0); }

void windows(inout vec3 albedo, inout vec3 emit, inout float gloss) {
    int kind = int(vLook.y + 0.5);
    bool alongX = abs(vFace.z) > 0.5;
    if (kind == 0 || abs(vFace.y) > 0.5) return;
    float width = alongX ? vSize.x : vSize.z;
    float across = (alongX ? vLocal.x * sign(vFace.z) : -vLocal.z * sign(vFace.x)) + width * 0.5;
    float up = vLocal.y + vSize.y * 0.5;
    vec4 t = kind == 1 ? vec4(2.5, 3.2, 1.15, 1.75) : kind == 2 ? vec4(3.1, 3.3, 1.5, 1.9)
           : kind == 3 ? vec4(2.1, 3.6, 1.25, 2.75) : kind == 4 ? vec4(1.8, 3.4, 1.68, 2.75) : vec4(4.2, 4.1, 3.4, 2.5);
    vec2 count = max(floor(vec2(width - 0.5, vSize.y + 0.35) / t.xy), vec2(1.0));
    vec2 cell = vec2(width, vSize.y) / count;
    if (cell.x < t.z + 0.25 || vSize.y < t.w + 0.3) return;
    vec2 place = vec2(across, up);
    vec2 pixel = max(fwidth(place), vec2(1e-4));
    float w = max(pixel.x, pixel.y);
    vec2 index = floor(place / cell);
    vec2 q = place - (index + 0.5) * cell;
    vec2 half_ = t.zw * 0.5;
    vec2 d = abs(q) - half_;
    float edge = max(d.x, d.y);
    float far = smoothstep(0.25, 0.8, w);  // windows melt into an even tone before they flicker

    float pane = inside(edge, w);
    float frame = kind == 4 ? 0.0 : inside(edge - 0.13, w);
    float sill = kind == 4 || kind == 5 ? 0.0 : inside(max(abs(q.x) - half_.x - 0.2, abs(q.y + half_.y + 0.14) - 0.09), w);
    albedo = mix(albedo, vSecond, max(frame, sill));
    if (kind <= 3) {  // a thin line above each storey, and glazing bars
        if (kind != 3) albedo = mix(albedo, vSecond * 0.92, inside(abs(up - (index.y + 1.0) * cell.y + 0.12) - 0.09, w) * step(0.5, index.y + 1.0) * (1.0 - far));
        float bars = max(inside(abs(q.x) - 0.035, w), inside(abs(q.y - half_.y * 0.1) - 0.035, w));
        pane *= 1.0 - bars * (1.0 - smoothstep(0.02, 0.08, w));
    }
    float r = hash(index + vec2(vLook.z * 3.1 + (alongX ? 0.0 : 17.0), vLook.z + vFace.x + vFace.z));
    float r2 = hash(index * 1.7 + vec2(vLook.z, 5.3));
    vec3 glass = mix(vec3(0.035, 0.065, 0.115), vec3(0.08, 0.14, 0.21), r2) ;
    float blind = r2 > 0.55 && kind != 4 && kind != 5 ? step(half_.y * (1.0 - 1.9 * fract(r2 * 7.0)), q.y) : 0.0;
    glass = mix(glass, vec3(0.48, 0.45, 0.38), blind * 0.8);
    float lit = step(r, kind == 5 ? 0.9 : kind == 4 ? 0.34 : 0.42) * step(0.2 + 0.5 * r2, light.x + 0.2);
    vec3 warm = mix(vec3(1.0, 0.62, 0.27), vec3(1.0, 0.80, 0.52), r2);
    if (r2 > 0.86) warm = vec3(0.45, 0.75, 1.0);
    float depth = kind == 5 ? 0.55 + 0.45 * step(0.28, hash(floor(vec2(q.x * 4.0, q.y * 1.7)) + vLook.z)) * step(q.y, 0.4) + 0.3 * step(0.4, q.y)
                            : 0.75 + 0.35 * clamp(q.y / half_.y, -1.0, 1.0);
    albedo = mix(albedo, glass, pane);
    emit += warm * pane * lit * depth * light.x * (kind == 4 ? 0.75 : 0.95);
    gloss = mix(gloss, 0.85 * (1.0 - blind), pane * (1.0 - 0.6 * lit * light.x));
}

void main() {
    int look = int(vLook.x + 0.5);
    vec3 N = normalize(vNormal);
    vec3 toEye = eye.xyz - vWorld;
    float distance_ = length(toEye);
    vec3 V = toEye / max(distance_, 1e-4);
    vec3 albedo = vMain;
    vec3 emit = vec3(0.0);
    float gloss = 0.0, f0 = 0.05;

    if (look == 1) {
        albedo *= 0.97 + 0.06 * noise(vWorld.xz * 0.7 + vWorld.y * 0.9);
        windows(albedo, emit, gloss);
        f0 = 0.20;
    } else if (look == 2) {
        gloss = vLook.y > 0.5 ? 0.9 : 0.65;
        f0 = vLook.y > 0.5 ? 0.20 : 0.05;
    } else if (look == 3) {
        emit = vMain * vLook.y * (0.15 + 0.85 * light.x);
    } else if (look == 4) {
        albedo *= 0.86 + 0.28 * smoothstep(-0.6, 0.9, N.y);
    } else if (look == 5) {
        float patches = noise(floor(vWorld.xz * 0.11) * 3.7) * 0.10 + noise(vWorld.xz * 0.35) * 0.08 + noise(vWorld.xz * 9.0) * 0.04;
        albedo *= 0.89 + patches;
        gloss = light.z * (0.30 + 0.35 * smoothstep(0.45, 0.75, noise(vWorld.xz * 0.22 + 7.0)));
        f0 = 0.06;
        albedo *= 1.0 - 0.3 * light.z * N.y;
    } else if (look == 6) {
        albedo *= 0.90 + 0.14 * noise(vWorld.xz * 0.5) + 0.10 * noise(vWorld.xz * 5.0);
    }

    // Lamps and contact shade, from above.
    vec3 lamp = vec3(0.0);
    float ao = 1.0;
    if (groundMap.w > 0.5) {
        vec2 uv = (vWorld.xz + N.xz * 0.7 - groundMap.xy) * groundMap.z + 0.5;
        vec2 rim = abs(uv - 0.5);
        if (max(rim.x, rim.y) < 0.5) {
            vec4 g = texture(groundLight, uv);
            float fade = 1.0 - smoothstep(0.42, 0.5, max(rim.x, rim.y));
            float height = max(vWorld.y - sky.w, 0.0);
            lamp = g.rgb * fade * light.x * clamp(1.0 - height / 7.5, 0.0, 1.0) * (0.55 + 0.45 * max(N.y, 0.0));
            ao = mix(1.0, g.a, fade * clamp(1.0 - height / 1.6, 0.0, 1.0));
        }
    }

    float shadow = 1.0;
    float toSun = dot(N, sunDirection.xyz);
    if (sunDirection.w > 0.5 && toSun > 0.0) {
        vec4 s = shadowMatrix * vec4(vWorld + N * 0.07, 1.0);
        vec3 c = s.xyz * 0.5 + 0.5;
        vec2 rim = abs(s.xy);
        if (max(rim.x, rim.y) < 1.0 && c.z < 1.0) {
            float texel = ground.w;
            // A tent of 3 x 3 texels from four reads that each mix four.
            vec2 at = c.xy / texel + 0.5, cell = floor(at), part = at - cell;
            vec2 w0 = 3.0 - 2.0 * part, w1 = 1.0 + 2.0 * part;
            vec2 o0 = (2.0 - part) / w0 - 1.0, o1 = part / w1 + 1.0, base = (cell - 0.5) * texel;
            float sum = w0.x * w0.y * texture(shadowMap, vec3(base + vec2(o0.x, o0.y) * texel, c.z))
                      + w1.x * w0.y * texture(shadowMap, vec3(base + vec2(o1.x, o0.y) * texel, c.z))
                      + w0.x * w1.y * texture(shadowMap, vec3(base + vec2(o0.x, o1.y) * texel, c.z))
                      + w1.x * w1.y * texture(shadowMap, vec3(base + vec2(o1.x, o1.y) * texel, c.z));
            shadow = mix(sum / 16.0, 1.0, smoothstep(0.85, 1.0, max(rim.x, rim.y)));
        }
    }

    vec3 c = albedo * (mix(ground.rgb, sky.rgb, N.y * 0.5 + 0.5) * ao + sun.rgb * max(toSun, 0.0) * shadow * (0.35 + 0.65 * ao) + lamp) + emit;
    if (look == 4) c += albedo * sun.rgb * 0.12 * shadow * max(dot(-V, sunDirection.xyz), 0.0);

    if (gloss > 0.0) {
        vec3 R = reflect(-V, N);
        R.y = abs(R.y);
        vec3 seen = mix(air(R), zenith.rgb, clamp(1.5 * R.y, 0.0, 1.0)) * (look == 5 ? 1.0 : 0.35 + 0.65 * smoothstep(-0.1, 0.3, R.y));
        if (look == 5) seen += lamp * 1.3;
        float fresnel = f0 + (1.0 - f0) * pow(1.0 - clamp(dot(N, V), 0.0, 1.0), 4.0);
        c = mix(c, seen, gloss * fresnel);
        if (look == 2) c += sun.rgb * 0.5 * shadow * pow(max(dot(reflect(-sunDirection.xyz, N), V), 0.0), 60.0) * gloss;
    }

    float f = clamp((distance_ - fog.x) * fog.y, 0.0, 1.0);
    f = 1.0 - (1.0 - f) * (1.0 - f);
    c = mix(c, air(-V), f * fog.z * mix(1.0, exp(-max(vWorld.y - sky.w, 0.0) / fog.w), 0.6));
    color = vec4(toScreen(c), opacity);
}
)";

inline constexpr const char* SkyVertex = R"(
out vec3 vDirection;
void main() {
    vec2 p = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    vDirection = (inverseView * vec4(p, 1.0, 0.0)).xyz;
    gl_Position = vec4(p, 1.0, 1.0);
}
)";
inline constexpr const char* SkyFragment = R"(
in vec3 vDirection;
layout(location = 0) out vec4 color;
void main() {
    vec3 d = normalize(vDirection);
    float up = max(d.y, 0.0);
    vec3 c = mix(air(d), zenith.rgb, clamp(1.0 - pow(1.0 - up, 3.2), 0.0, 1.0));
    float s = max(dot(d, sunDirection.xyz), 0.0);
    c += sun.rgb * (0.35 * pow(s, 900.0) * 6.0 + 0.05 * pow(s, 24.0));
    if (d.y > 0.015) {
        vec2 p = d.xz / (d.y + 0.12) * 1.15 + eye.w * 0.003;
        float n = noise(p) * 0.55 + noise(p * 2.1 + 3.0) * 0.27 + noise(p * 4.3 + 9.0) * 0.13 + noise(p * 8.7) * 0.05;
        float cloud = smoothstep(0.56 - 0.45 * light.w, 0.84 - 0.25 * light.w, n) * smoothstep(0.015, 0.16, d.y);
        vec3 white = sky.rgb * 0.95 + sun.rgb * (0.20 + 0.12 * s) + shine.rgb * 0.25 * s;
        c = mix(c, white * (1.0 - 0.25 * light.w), cloud * (0.8 - 0.5 * light.x));
        if (light.x > 0.4) {
            vec2 cell = floor(d.xz / (d.y + 0.35) * 70.0);
            float star = step(0.9965, hash(cell)) * (1.0 - cloud) * smoothstep(0.4, 0.9, light.x) * smoothstep(0.05, 0.3, d.y);
            c += star * vec3(0.8, 0.85, 1.0) * (0.4 + 0.6 * hash(cell + 3.0));
        }
    }
    color = vec4(toScreen(c), 1.0);
}
)";

inline constexpr const char* GlowVertex = R"(
layout(location = 0) in vec4 iPlace;  // size
layout(location = 1) in vec4 iLight;
out vec2 vCorner;
flat out vec4 vLight;
void main() {
    vec2 c = vec2(gl_VertexID % 2 == 0 ? -1.0 : 1.0, gl_VertexID / 2 == 0 ? -1.0 : 1.0);
    vCorner = c;
    float d = distance(eye.xyz, iPlace.xyz);
    float f = clamp((d - fog.x) * fog.y, 0.0, 1.0);
    vLight = vec4(toLinear(iLight.rgb), iLight.a * (1.0 - 0.8 * f * fog.z));
    vec4 p = viewProjection * vec4(iPlace.xyz + normalize(eye.xyz - iPlace.xyz) * 0.25, 1.0);
    float aspect = length(vec3(viewProjection[0][0], viewProjection[1][0], viewProjection[2][0])) / length(vec3(viewProjection[0][1], viewProjection[1][1], viewProjection[2][1]));
    float tall = length(vec3(viewProjection[0][1], viewProjection[1][1], viewProjection[2][1]));
    p.xy += c * iPlace.w * tall * vec2(aspect, 1.0);
    gl_Position = p;
}
)";
inline constexpr const char* GlowFragment = R"(
in vec2 vCorner;
flat in vec4 vLight;
layout(location = 0) out vec4 color;
void main() {
    float d = length(vCorner);
    float a = max(1.0 - d, 0.0);
    color = vec4(vLight.rgb * vLight.a * (a * a * a * 0.55 + 0.8 * smoothstep(0.22, 0.08, d)), 0.0);
}
)";

inline constexpr const char* MarkVertex = R"(
layout(location = 0) in vec4 iPlace;  // x, z, half sizes
layout(location = 1) in vec4 iLight;  // shade
layout(location = 2) in vec4 iTurn;   // cos, sin, soft
out vec2 vCorner;
flat out vec4 vLight;
flat out float vSoft;
void main() {
    vec2 c = vec2(gl_VertexID % 2 == 0 ? -1.0 : 1.0, gl_VertexID / 2 == 0 ? -1.0 : 1.0);
    vCorner = c;
    vLight = iLight;
    vSoft = iTurn.z;
    vec2 p = c * iPlace.zw;
    p = vec2(p.x * iTurn.x + p.y * iTurn.y, -p.x * iTurn.y + p.y * iTurn.x);
    gl_Position = vec4((iPlace.xy + p - groundMap.xy) * groundMap.z * 2.0, 0.0, 1.0);
}
)";
// Light is added to rgb, shade is multiplied into alpha: blending does both at once.
inline constexpr const char* MarkFragment = R"(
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
)";

}  // namespace engine::shaders
