/*
 * Keeps one texture as a copy of the glyph atlas and sends the dots again just when the atlas's
 * version has changed.
 */
#include "engine/render/GlyphTexture.h"

#include <GLES3/gl3.h>

#include "engine/text/Font.h"

namespace engine {

void BindGlyphTexture(unsigned unit) {
    static GLuint texture = 0;
    static int version = -1;
    glActiveTexture(GL_TEXTURE0 + unit);
    if (texture == 0) {
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, GlyphAtlas::Size, GlyphAtlas::Size);
        for (GLenum way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, way, GL_LINEAR);
    }
    glBindTexture(GL_TEXTURE_2D, texture);
    if (version == GlyphAtlas::Version()) return;
    version = GlyphAtlas::Version();
    // Each dot is one byte, so a row may have any length; OpenGL's default expects rows to start
    // at multiples of four bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, GlyphAtlas::Size, GlyphAtlas::Size, GL_RED, GL_UNSIGNED_BYTE,
                    GlyphAtlas::Dots().data());
}

}  // namespace engine
