#pragma once
#include <cstdint>

namespace engine {

/// The machine. Figures that the system does not tell are -1.
struct Device {
    static int Processors();
    static int ProcessorMegahertz();
    static std::int64_t Memory();           // bytes, all of it
    static std::int64_t AvailableMemory();  // bytes that are left
    static std::int64_t HeapMemory();       // bytes that this program took for its objects
    static std::int64_t UsedHeapMemory();   // bytes of them that its objects fill
    static int MemoryMegabytes();           // all of it
    static int AvailableMemoryMegabytes();  // what is left
    static int UsedMemoryMegabytes();       // by this program
    static float DotsPerInch();             // of the screen
};

}  // namespace engine
