#pragma once
#include <cstdint>

namespace engine {

/// The machine. Memory is in bytes. Figures that the system does not tell are -1.
struct Device {
    static int Processors();
    static int ProcessorMegahertz();
    static std::int64_t Memory();            // all of it
    static std::int64_t AvailableMemory();   // what is left
    static std::int64_t UsedMemory();        // by this program
    static std::int64_t HeapMemory();        // that this program took for its objects
    static std::int64_t UsedHeapMemory();    // of that, what its objects fill
    static float DotsPerInch();              // of the screen
    static void SetDotsPerInch(float dots);  // as if it had so many; 0: its own

    static constexpr int InMegabytes(std::int64_t bytes) {  // rounded down; -1 stays -1
        return bytes < 0 ? -1 : static_cast<int>(bytes / 1048576);
    }
};

}  // namespace engine
