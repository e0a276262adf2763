in vec2 vTexture; in vec4 vColor;
uniform sampler2D picture;
out vec4 color;
void main() { color = vec4(vColor.rgb, vColor.a * texture(picture, vTexture).r); }
