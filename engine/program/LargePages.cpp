#include "engine/program/LargePages.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdlib>

namespace engine {

void UseLargePages() {
#ifdef M_TOP_PAD  // only some heaps grow by as much as they are told to
    constexpr int Megabyte = 1 << 20;
    auto* end = static_cast<char*>(sbrk(0));
    mallopt(M_MMAP_THRESHOLD, 32 * Megabyte);  // so that 31 come from the heap …
    mallopt(M_TOP_PAD, 32 * Megabyte);         // … which grows by another 32 …
    mallopt(M_TRIM_THRESHOLD, 64 * Megabyte);  // … and keeps them all
    void* volatile grown = std::malloc(31 * Megabyte);
    madvise(end, static_cast<std::size_t>(static_cast<char*>(sbrk(0)) - end), MADV_HUGEPAGE);
    std::free(grown);
    // From now on, the heap grows little by little, and large things get pages of their own, which they give back.
    mallopt(M_TOP_PAD, Megabyte / 8);
    mallopt(M_MMAP_THRESHOLD, Megabyte);
#endif
}

}  // namespace engine
