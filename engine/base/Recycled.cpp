#include "engine/base/Recycled.h"

#include <bit>
#include <new>
#include <utility>

namespace engine {
namespace {

constexpr int Smallest = 5, Largest = 16;  // powers of two: 32 bytes to 64 KB

struct Free {
    Free* Next;
};
thread_local constinit Free* s_free[Largest + 1]{};

#ifdef SANITIZE
constexpr bool IsWatched = true;  // the memory checker couldn't see uses of recycled memory
#else
constexpr bool IsWatched = false;
#endif

int KindOf(std::size_t size) {
    if (IsWatched) return Largest + 1;
    return size <= 1u << Smallest ? Smallest : std::bit_width(size - 1);
}

}  // namespace

void* Recycled::Take(std::size_t size) {
    const int kind = KindOf(size);
    if (kind > Largest) return ::operator new(size);
    Free*& first = s_free[kind];
    if (first == nullptr) return ::operator new(std::size_t{1} << kind);
    return std::exchange(first, first->Next);
}

void Recycled::Give(void* memory, std::size_t size) noexcept {
    if (memory == nullptr) return;
    const int kind = KindOf(size);
    if (kind > Largest) {
        ::operator delete(memory);
        return;
    }
    s_free[kind] = new (memory) Free{s_free[kind]};
}

}  // namespace engine
