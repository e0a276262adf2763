// Draws the windows' triangles in one draw call.
#include <GLES3/gl3.h>

#include "engine/render/Drawing.h"
#include "engine/render/GlTools.h"
#include "engine/render/GlyphTexture.h"
#include "engine/ui/StillPicture.h"
#include "engine/ui/UiTree.h"

namespace engine {
namespace {

class Windows {
public:
    Windows() {
        _program = MakeProgram("window.vert", "window.frag");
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
        ListCorners(vertices.size() / 4);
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
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>((end - runs[i].First) / 4 * 6), GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(runs[i].First / 4 * 6 * sizeof(std::uint32_t)));
        }
        glDisable(GL_BLEND);
        glBindVertexArray(static_cast<GLuint>(formerArrays));
    }

private:
    /// They never change: sent again only when there are more quads than ever before.
    void ListCorners(std::size_t quads) {
        if (_corners.Items.size() >= quads * 6) {
            glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _corners.Buffer);
            return;
        }
        while (_corners.Items.size() < quads * 2 * 6) {
            const auto first = static_cast<std::uint32_t>(_corners.Items.size() / 6 * 4);
            for (std::uint32_t corner : UiBatch::QuadCorners) _corners.Items.push_back(first + corner);
        }
        _corners.Upload(GL_ELEMENT_ARRAY_BUFFER);
    }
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
    Stream<std::uint32_t> _corners;
    GLuint _program = 0, _buffer = 0, _arrays = 0;
};

const DrawingHook s_windows{0, [](int width, int height) {
                                static auto& windows = *new Windows;
                                windows.Draw(width, height);
                            }};

}  // namespace
}  // namespace engine
