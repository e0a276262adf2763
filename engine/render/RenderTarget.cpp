#include "engine/render/RenderTarget.h"

#include <GLES3/gl3.h>

#include <initializer_list>

namespace engine {

void RenderTarget::Free() {
    glDeleteFramebuffers(1, &Buffer);
    if (Samples > 0) {
        glDeleteRenderbuffers(1, &Color);
    } else {
        glDeleteTextures(1, &Color);
    }
    glDeleteRenderbuffers(1, &Depth);
    *this = {};
}

void RenderTarget::Resize(int width, int height, int samples, unsigned format, bool hasDepth) {
    if (Width == width && Height == height && Samples == samples) return;
    if (Buffer != 0) Free();
    Width = width;
    Height = height;
    Samples = samples;
    glGenFramebuffers(1, &Buffer);
    glBindFramebuffer(GL_FRAMEBUFFER, Buffer);
    if (samples > 0) {
        glGenRenderbuffers(1, &Color);
        glBindRenderbuffer(GL_RENDERBUFFER, Color);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, Color);
    } else {
        glGenTextures(1, &Color);
        glActiveTexture(GL_TEXTURE2);
        glBindTexture(GL_TEXTURE_2D, Color);
        glTexStorage2D(GL_TEXTURE_2D, 1, format, width, height);
        for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Color, 0);
    }
    if (!hasDepth) return;
    glGenRenderbuffers(1, &Depth);
    glBindRenderbuffer(GL_RENDERBUFFER, Depth);
    if (samples > 0) {
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, width, height);
    } else {
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
    }
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, Depth);
}

void ShadowMap::Resize(int size) {
    if (Size == size) return;
    Size = size;
    if (Texture == 0) {
        glGenTextures(1, &Texture);
        glGenFramebuffers(1, &Buffer);
    }
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, Texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
    for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    for (GLenum way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, way, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    glBindFramebuffer(GL_FRAMEBUFFER, Buffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, Texture, 0);
    GLenum none = GL_NONE;
    glDrawBuffers(1, &none);
}

}  // namespace engine
