#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdlib>

namespace engine {
namespace {

/// The game's objects are small and spread over some 100 MB. In large pages the processor finds them sooner, and the
/// system hands the memory out faster. A system without such pages ignores it.
const bool s_usesLargePages = [] {
    constexpr int Heap = 128 << 20, Growth = 1 << 20;  // bytes; what isn't used takes no memory
    mallopt(M_MMAP_THRESHOLD, 16 << 20);
    mallopt(M_TOP_PAD, Heap);
    void* volatile grown = std::malloc(Growth);
    std::free(grown);
    return madvise(static_cast<char*>(sbrk(0)) - Heap, Heap, MADV_HUGEPAGE) == 0;
}();

}  // namespace
}  // namespace engine
