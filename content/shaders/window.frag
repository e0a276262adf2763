in vec2 vLocal; in vec2 vPlace; in vec2 vTexture;
flat in vec4 vHalf; flat in vec2 vKind; in vec4 vColor; flat in vec4 vSecond; flat in vec4 vBorder; flat in vec3 vFill;
flat in vec4 vClip; flat in vec3 vClipTurn;
uniform sampler2D atlas;
uniform sampler2D picture;
layout(location = 0) out vec4 color;
float box(vec2 p, vec2 h, float r) {
    vec2 q = abs(p) - h + r;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - r;
}
void main() {
    vec2 c = vPlace - vClip.xy;
    c = vec2(c.x * vClipTurn.x + c.y * vClipTurn.y, -c.x * vClipTurn.y + c.y * vClipTurn.x);
    float cut = clamp(0.5 - box(c, vClip.zw, vClipTurn.z), 0.0, 1.0);
    if (cut <= 0.0) discard;
    int kind = int(vKind.y + 0.5);
    if (kind == 2) {
        color = vec4(vColor.rgb, vColor.a * texture(atlas, vTexture).r * cut);
        return;
    }
    if (kind == 4) {
        color = texture(picture, vTexture) * vec4(vColor.rgb, vColor.a * cut);
        color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), vKind.x);
        return;
    }
    if (kind == 3) { color = vec4(vColor.rgb, vColor.a * cut); return; }
    float d = box(vLocal, vHalf.xy, vHalf.z);
    if (kind == 1) {
        // Not below the card itself, or the shadow would show through at half opacity.
        float inside = clamp(0.5 - box(vLocal + vec2(0.0, -vKind.x * 0.25), vHalf.xy, vHalf.z), 0.0, 1.0);
        float far = clamp(1.0 - (d + vKind.x * 0.2) / (vKind.x * 1.2), 0.0, 1.0);
        color = vec4(vColor.rgb, vColor.a * far * far * (1.0 - inside) * cut);
        return;
    }
    vec4 fill = mix(vSecond, vColor, clamp(vLocal.y / max(vHalf.y, 1e-3) * 0.5 + 0.5, 0.0, 1.0));
    if (vHalf.w > 0.0) {
        float rim = clamp(0.5 + d + vHalf.w, 0.0, 1.0);
        fill = vec4(mix(fill.rgb, vBorder.rgb, rim * vBorder.a), max(fill.a, rim * vBorder.a));
    }
    float a = clamp(0.5 - d, 0.0, 1.0);
    if (vFill.z > 0.0) a *= clamp(0.5 + d + vFill.z, 0.0, 1.0);
    if (vFill.x > 0.0 || vFill.y < 1.0) {
        float turn = fract(atan(vLocal.x, vLocal.y) / 6.2831853);
        float w = 0.16 / max(length(vLocal), 1.0);
        a *= clamp(0.5 + (turn - vFill.x) / w * 0.5, 0.0, 1.0) * clamp(0.5 + (vFill.y - turn) / w * 0.5, 0.0, 1.0);
    }
    color = vec4(fill.rgb, fill.a * a * cut);
}
