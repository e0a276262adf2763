// Brings the windows' triangles onto the picture, in one draw call.
#include <GLES3/gl3.h>

#include "engine/render/Drawing.h"
#include "engine/render/GlTools.h"
#include "engine/render/GlyphTexture.h"
#include "engine/ui/StillPicture.h"
#include "engine/ui/UiTree.h"

namespace engine {
namespace {

constexpr const char* Vertex = R"(#version 300 es
precision highp float;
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
)";
constexpr const char* Fragment = R"(#version 300 es
precision highp float;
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
        // The card itself is left out, or it would show through at half opacity.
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
)";

class Windows {
public:
    Windows() {
        _program = MakeProgram({Vertex}, {Fragment});
        glUniform1i(glGetUniformLocation(_program, "atlas"), 3);
        glGenBuffers(1, &_buffer);
        glGenVertexArrays(1, &_arrays);
    }

    void Draw(int width, int height) {
        UiTree::Draw(_batch);
        auto vertices = _batch.Vertices();
        if (vertices.empty()) return;
        BindGlyphTexture(3);
        GLint formerArrays = 0;
        glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &formerArrays);
        glBindVertexArray(_arrays);
        glBindBuffer(GL_ARRAY_BUFFER, _buffer);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
        using V = UiBatch::Vertex;
        auto attribute = [](GLuint index, int count, std::size_t offset, bool isColor = false) {
            glEnableVertexAttribArray(index);
            glVertexAttribPointer(index, count, isColor ? GL_UNSIGNED_BYTE : GL_FLOAT, isColor, sizeof(V),
                                  reinterpret_cast<const void*>(offset));
        };
        attribute(0, 4, offsetof(V, Place));
        attribute(1, 4, offsetof(V, Half));
        attribute(2, 2, offsetof(V, Soft));
        attribute(3, 4, offsetof(V, Color), true);
        attribute(4, 4, offsetof(V, Second), true);
        attribute(5, 4, offsetof(V, BorderColor), true);
        attribute(6, 2, offsetof(V, Texture));
        attribute(7, 3, offsetof(V, Fill));
        attribute(8, 4, offsetof(V, Clip));
        attribute(9, 3, offsetof(V, ClipTurn));
        glUseProgram(_program);
        glUniform2f(glGetUniformLocation(_program, "screen"), static_cast<float>(width), static_cast<float>(height));
        glEnable(GL_BLEND);
        glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        const std::span<const UiBatch::Run> runs = _batch.Runs();
        for (std::size_t i = 0; i < runs.size(); ++i) {
            const std::size_t end = i + 1 < runs.size() ? runs[i + 1].First : vertices.size();
            if (end == runs[i].First) continue;
            glActiveTexture(GL_TEXTURE2);
            glBindTexture(GL_TEXTURE_2D,
                          runs[i].Picture == nullptr ? Drawing::OffScreenPicture() : TextureOf(*runs[i].Picture));
            glDrawArrays(GL_TRIANGLES, static_cast<GLint>(runs[i].First), static_cast<GLsizei>(end - runs[i].First));
        }
        glDisable(GL_BLEND);
        glBindVertexArray(static_cast<GLuint>(formerArrays));
    }

private:
    static GLuint TextureOf(StillPicture& picture) {
        if (picture.Texture != 0) return picture.Texture;
        glGenTextures(1, &picture.Texture);
        glBindTexture(GL_TEXTURE_2D, picture.Texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, picture.Width, picture.Height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     picture.Pixels.data());
        glGenerateMipmap(GL_TEXTURE_2D);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        picture.Pixels = {};
        return picture.Texture;
    }

    UiBatch _batch;
    GLuint _program = 0, _buffer = 0, _arrays = 0;
};

const DrawingHook s_windows{0, [](int width, int height) {
                                static auto& windows = *new Windows;
                                windows.Draw(width, height);
                            }};

}  // namespace
}  // namespace engine
