#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// OpenGL in small pieces, for sources that draw.

/// A program of two files in content/shaders, for example "shape.vert" and "solid.frag". Each switch is defined in
/// both, for `#ifdef`. An error when they can't be compiled. The files may `#include` others of that folder, and know
/// the enumerations Solid, Surface and EffectLook as SolidBall, SurfaceLeaf, LookFlame. The samplers "shadowMap",
/// "groundLight", "picture" and "atlas" read units 0 to 3; the block "Frame" is what Drawing tells all shaders.
unsigned MakeProgram(std::string vertex, std::string fragment, std::vector<std::string> switches = {});

/// Compiles a program ahead of its first use, so that the game doesn't stand still then: "effect.vert effect.frag
/// SWITCH…" as MakeProgram will be asked.
void PrepareProgram(std::string_view text);

/// Compiles all programs anew from their files, for who works on them. One with a fault stays as it was, and the log
/// says why.
void ReloadPrograms();

/// A value of each corner, or with a divisor of 1 of each copy. Bytes are read as 0 to 1.
void Attribute(unsigned index, int count, std::size_t stride, std::size_t offset, unsigned divisor,
               bool isBytes = false);

/// Fills a buffer anew, and makes it at first.
void UploadTo(unsigned& buffer, unsigned kind, const void* data, std::size_t size);

template <class T> struct Stream {
    unsigned Buffer = 0;
    std::vector<T> Items;
    void Upload(unsigned kind) { UploadTo(Buffer, kind, Items.data(), Items.size() * sizeof(T)); }
};

}  // namespace engine
