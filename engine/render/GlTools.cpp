#include "engine/render/GlTools.h"

#include <GLES3/gl3.h>

#include <string>
#include <string_view>

#include "engine/base/Errors.h"

namespace engine {

unsigned MakeProgram(std::initializer_list<const char*> vertex, std::initializer_list<const char*> fragment) {
    GLuint program = glCreateProgram();
    for (auto [kind, parts] : {std::pair{GL_VERTEX_SHADER, vertex}, {GL_FRAGMENT_SHADER, fragment}}) {
        GLuint shader = glCreateShader(kind);
        glShaderSource(shader, static_cast<GLsizei>(parts.size()), std::data(parts), nullptr);
        glCompileShader(shader);
        GLint ok = 0;
        glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
        if (!ok) {
            char log[4000] = "";
            glGetShaderInfoLog(shader, sizeof(log), nullptr, log);
            throw InvalidOperationError(std::string("A shader can't be compiled: ") + log);
        }
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    GLint ok = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &ok);
    if (!ok) {
        char log[4000] = "";
        glGetProgramInfoLog(program, sizeof(log), nullptr, log);
        throw InvalidOperationError(std::string("A shader can't be linked: ") + log);
    }
    GLuint block = glGetUniformBlockIndex(program, "Frame");
    if (block != GL_INVALID_INDEX) glUniformBlockBinding(program, block, 0);
    glUseProgram(program);
    int unit = 0;
    for (const char* name : {"shadowMap", "groundLight", "picture"}) {
        glUniform1i(glGetUniformLocation(program, name), name == std::string_view("picture") ? 2 : unit);
        ++unit;
    }
    glUniform1f(glGetUniformLocation(program, "opacity"), 1);
    return program;
}

void Attribute(unsigned index, int count, std::size_t stride, std::size_t offset, unsigned divisor, bool isBytes) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, isBytes ? GL_UNSIGNED_BYTE : GL_FLOAT, isBytes, static_cast<GLsizei>(stride),
                          reinterpret_cast<const void*>(offset));
    glVertexAttribDivisor(index, divisor);
}

void UploadTo(unsigned& buffer, unsigned kind, const void* data, std::size_t size) {
    if (buffer == 0) glGenBuffers(1, &buffer);
    glBindBuffer(kind, buffer);
    glBufferData(kind, static_cast<GLsizeiptr>(size), data, GL_STREAM_DRAW);
}

}  // namespace engine
