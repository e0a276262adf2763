layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 color;
uniform vec2 screen;
out vec2 vTexture; out vec4 vColor;
void main() {
    vTexture = texturePlace; vColor = color;
    gl_Position = vec4(place.x / screen.x * 2.0 - 1.0, 1.0 - place.y / screen.y * 2.0, 0.0, 1.0);
}
