#pragma once
#include <cstddef>
#include <vector>

namespace engine {

/// Memory for short-lived things that come again in the next frame: short lists, waiting tasks. Freed blocks are kept
/// by size for the next request, so a frame like the last one allocates nothing.
struct Recycled {
    static void* Take(std::size_t size);
    static void Give(void* memory, std::size_t size) noexcept;
};

template <class T> struct RecyclingAllocator {
    using value_type = T;
    RecyclingAllocator() = default;
    template <class Other> RecyclingAllocator(const RecyclingAllocator<Other>&) {}
    T* allocate(std::size_t count) { return static_cast<T*>(Recycled::Take(count * sizeof(T))); }
    void deallocate(T* memory, std::size_t count) noexcept { Recycled::Give(memory, count * sizeof(T)); }
    template <class Other> bool operator==(const RecyclingAllocator<Other>&) const { return true; }
};

/// A short-lived list.
template <class T> using ShortList = std::vector<T, RecyclingAllocator<T>>;

}  // namespace engine
