layout(location = 0) in vec4 aPlace;   // place, local
layout(location = 1) in vec4 aHalf;    // half size, radius, border
layout(location = 2) in vec2 aKind;    // softness, kind
layout(location = 3) in vec4 aColor;
layout(location = 4) in vec4 aSecond;
layout(location = 5) in vec4 aBorder;
layout(location = 6) in vec2 aTexture;
layout(location = 7) in vec3 aFill;
layout(location = 8) in vec4 aClip;
layout(location = 9) in vec3 aClipTurn;
uniform vec2 screen;
out vec2 vLocal; out vec2 vPlace; out vec2 vTexture;
flat out vec4 vHalf; flat out vec2 vKind; out vec4 vColor; flat out vec4 vSecond; flat out vec4 vBorder; flat out vec3 vFill;
flat out vec4 vClip; flat out vec3 vClipTurn;
void main() {
    vLocal = aPlace.zw; vPlace = aPlace.xy; vTexture = aTexture; vHalf = aHalf; vKind = aKind;
    vColor = aColor; vSecond = aSecond; vBorder = aBorder; vFill = aFill; vClip = aClip; vClipTurn = aClipTurn;
    gl_Position = vec4(aPlace.xy / screen * 2.0 - 1.0, 0.0, 1.0);
}
