#pragma once
#include <cstddef>
#include <initializer_list>
#include <vector>

namespace engine {

// OpenGL in small pieces, for sources that draw.

/// An error when it can't be compiled. Its samplers "shadowMap", "groundLight" and "picture" read units 0, 1 and 2; its
/// block "Frame" is what Drawing tells all shaders.
unsigned MakeProgram(std::initializer_list<const char*> vertex, std::initializer_list<const char*> fragment);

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
