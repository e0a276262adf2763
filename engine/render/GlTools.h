#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// OpenGL helpers for drawing code.

/// Makes a program from two files in content/shaders, for example "shape.vert" and "solid.frag". Each switch is defined
/// in both, for `#ifdef`. Throws if they can't be compiled. The files may `#include` others of that folder, and know
/// the enumerations Solid, Surface and EffectLook as SolidBall, SurfaceLeaf, LookFlame. The samplers "shadowMap",
/// "groundLight", "picture" and "atlas" read units 0 to 3; the block "Frame" has the values that Drawing gives all
/// shaders.
unsigned MakeProgram(std::string vertex, std::string fragment, std::vector<std::string> switches = {});

/// Compiles a program before its first use, so the game doesn't stutter then: "effect.vert effect.frag SWITCH…", as for
/// MakeProgram.
void PrepareProgram(std::string_view text);

/// Recompiles all programs from their files, for people working on them. A faulty one stays as it was, and the log says
/// why.
void ReloadPrograms();

/// A value for each corner, or with a divisor of 1 for each instance. Bytes are read as 0 to 1.
void Attribute(unsigned index, int count, std::size_t stride, std::size_t offset, unsigned divisor,
               bool isBytes = false);

/// Refills a buffer; creates it if necessary.
void UploadTo(unsigned& buffer, unsigned kind, const void* data, std::size_t size);

template <class T> struct Stream {
    unsigned Buffer = 0;
    std::vector<T> Items;
    void Upload(unsigned kind) { UploadTo(Buffer, kind, Items.data(), Items.size() * sizeof(T)); }
};

}  // namespace engine
