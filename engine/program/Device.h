#pragma once
#include <cstdint>

namespace engine {

/// The machine. Memory is in bytes. Unknown figures are -1.
struct Device {
    static int Processors();
    static int ProcessorMegahertz();
    static std::int64_t Memory();            // all of it
    static std::int64_t AvailableMemory();   // what is left
    static std::int64_t UsedMemory();        // by this program
    static std::int64_t HeapMemory();        // taken by this program for its objects
    static std::int64_t UsedHeapMemory();    // the part of that in use
    static float DotsPerInch();              // of the screen
    static void SetDotsPerInch(float dots);  // overrides it; 0: the real value

    static constexpr int InMegabytes(std::int64_t bytes) {  // rounded down; -1 stays -1
        return bytes < 0 ? -1 : static_cast<int>(bytes / 1048576);
    }
};

}  // namespace engine
