/*
 * Builds shader programs from text files and fills vertex buffers. MakeProgram puts the source
 * together from a common head, the switches and the files with their includes, then links it and
 * fixes its uniform block and texture units. Each linked program stays in one list with its
 * recipe, from which ReloadPrograms builds it again and in which MakeProgram finds those that
 * PrepareProgram made ahead.
 */
#include "engine/render/GlTools.h"

#include <GLES3/gl3.h>

#include <iterator>
#include <sstream>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/effects/EffectLook.h"
#include "engine/render/Shape.h"
#include "engine/storage/Content.h"

namespace engine {
namespace {

struct Recipe {
    GLuint Program;
    std::string Vertex, Fragment;
    std::vector<std::string> Switches;
    bool IsWaiting = false;  // made ahead, not used yet
};
// Created at the first call and never destroyed, so it can be used while other static objects are
// set up or torn down.
std::vector<Recipe>& Recipes() {
    static auto& recipes = *new std::vector<Recipe>;
    return recipes;
}

template <class Enum> std::string Constants(std::string_view prefix) {
    std::string text;
    for (const EnumValue& value : TypeOf<Enum>().Values()) {
        text +=
            "const int " + std::string(prefix) + std::string(value.Name) + " = " + std::to_string(value.Value) + ";\n";
    }
    return text;
}

// GLSL wants #version before everything else, so this text comes first in each shader, ahead of
// switches and files.
const std::string& Head() {
    static const std::string head =
        "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n" +
        Constants<Solid>("Solid") + Constants<Surface>("Surface") + Constants<EffectLook>("Look");
    return head;
}

/// The text of a file with its includes. The compiler's messages count lines within each file; an included file has the
/// number 1, its own includes 2, and so on.
std::string TextOf(const std::string& file, int depth = 0) {
    const std::string text = Content::Read("shaders/" + file);
    constexpr std::string_view Include = "#include \"";
    std::string whole = "#line 1 " + std::to_string(depth) + "\n";
    int line = 0;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t end = std::min(text.find('\n', at), text.size());
        const std::string_view one = std::string_view(text).substr(at, end - at);
        ++line;
        // Only an include at the very start of a line is recognised; an indented one goes to the
        // compiler as it is.
        if (one.starts_with(Include)) {
            whole += TextOf(std::string(one.substr(Include.size(), one.rfind('"') - Include.size())), depth + 1);
            whole += "#line " + std::to_string(line + 1) + " " + std::to_string(depth);
        } else {
            whole += one;
        }
        whole += '\n';
        // Steps over the line break. A last line without one puts this beyond the text's end,
        // which ends the loop too.
        at = end + 1;
    }
    return whole;
}

void Compile(GLuint program, GLenum kind, const std::string& file, const std::vector<std::string>& switches) {
    std::string text = Head();
    for (const std::string& name : switches) text += "#define " + name + "\n";
    text += TextOf(file);
    const char* source = text.c_str();
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);  // stays alive as long as it is attached
    GLint ok = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
    if (ok) return;
    char log[4000] = "";
    glGetShaderInfoLog(shader, sizeof(log), nullptr, log);
    throw InvalidOperationError("content/shaders/" + file + " can't be compiled: " + log);
}

void Link(GLuint program, const Recipe& recipe) {
    Compile(program, GL_VERTEX_SHADER, recipe.Vertex, recipe.Switches);
    Compile(program, GL_FRAGMENT_SHADER, recipe.Fragment, recipe.Switches);
    glLinkProgram(program);
    GLint ok = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &ok);
    if (!ok) {
        char log[4000] = "";
        glGetProgramInfoLog(program, sizeof(log), nullptr, log);
        throw InvalidOperationError(recipe.Vertex + " and " + recipe.Fragment + " can't be linked: " + log);
    }
    const GLuint block = glGetUniformBlockIndex(program, "Frame");
    // A shader that doesn't use the block has no index for it, which is no error.
    if (block != GL_INVALID_INDEX) glUniformBlockBinding(program, block, 0);
    // glUniform1i and glUniform1f write to the current program, so it must be in use first. Names
    // that a program lacks have the location -1, which OpenGL ignores.
    glUseProgram(program);
    int unit = 0;
    for (const char* name : {"shadowMap", "groundLight", "picture", "atlas"}) {
        glUniform1i(glGetUniformLocation(program, name), unit++);
    }
    // Linking sets uniforms back to 0, so this is needed after each link, including a reload.
    glUniform1f(glGetUniformLocation(program, "opacity"), 1);
}

}  // namespace

void PrepareProgram(std::string_view text) {
    std::istringstream words{std::string(text)};
    std::string vertex, fragment;
    words >> vertex >> fragment;
    // Whatever follows the two file names counts as switches, separated by white space.
    std::vector<std::string> switches{std::istream_iterator<std::string>(words), {}};
    MakeProgram(std::move(vertex), std::move(fragment), std::move(switches));
    Recipes().back().IsWaiting = true;
}

unsigned MakeProgram(std::string vertex, std::string fragment, std::vector<std::string> switches) {
    for (Recipe& ready : Recipes()) {
        // A program made ahead is handed out once; later calls with the same arguments make
        // another, so callers don't share uniform values. The switches must match in order, too.
        if (ready.IsWaiting && ready.Vertex == vertex && ready.Fragment == fragment && ready.Switches == switches) {
            ready.IsWaiting = false;
            return ready.Program;
        }
    }
    Recipe recipe{glCreateProgram(), std::move(vertex), std::move(fragment), std::move(switches)};
    // Throws before the recipe is added, so the list holds just programs that have linked.
    Link(recipe.Program, recipe);
    return Recipes().emplace_back(std::move(recipe)).Program;
}

void ReloadPrograms() {
    for (const Recipe& recipe : Recipes()) {
        // Tries the new text on a spare program first, so an error leaves the one in use
        // untouched.
        const GLuint trial = glCreateProgram();
        try {
            Link(trial, recipe);
            GLuint old[2];
            GLsizei count = 0;
            glGetAttachedShaders(recipe.Program, 2, &count, old);
            // OpenGL ES allows one shader of each kind per program, so the old ones must go before
            // Link attaches new ones. The program keeps its number, which callers hold.
            for (GLsizei i = 0; i < count; ++i) glDetachShader(recipe.Program, old[i]);
            Link(recipe.Program, recipe);
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
        glDeleteProgram(trial);
    }
    // Link has made its programs current; drawing code must select its own again.
    glUseProgram(0);
}

void Attribute(unsigned index, int count, std::size_t stride, std::size_t offset, unsigned divisor, bool isBytes) {
    glEnableVertexAttribArray(index);
    // Refers to the buffer now bound to GL_ARRAY_BUFFER, so bind or upload that first. The second
    // isBytes asks for normalising: a byte of 255 is read as 1.
    glVertexAttribPointer(index, count, isBytes ? GL_UNSIGNED_BYTE : GL_FLOAT, isBytes, static_cast<GLsizei>(stride),
                          reinterpret_cast<const void*>(offset));
    glVertexAttribDivisor(index, divisor);
}

void UploadTo(unsigned& buffer, unsigned kind, const void* data, std::size_t size) {
    if (buffer == 0) glGenBuffers(1, &buffer);
    glBindBuffer(kind, buffer);
    // Replaces the whole storage, whatever its former size, and leaves the buffer bound.
    glBufferData(kind, static_cast<GLsizeiptr>(size), data, GL_STREAM_DRAW);
}

}  // namespace engine
