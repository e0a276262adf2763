#pragma once
#include <cstdint>

namespace game {

/// Memory of the device and of this program. What the system does not tell is -1.
struct AndroidDevice {
    static std::int64_t GetDeviceAvailableMemory();  // bytes, as all without "Mb"
    static std::int64_t GetDeviceTotalMemory();
    static std::int64_t GetRuntimeMaxMemory();    // that the program may take
    static std::int64_t GetRuntimeTotalMemory();  // that it has taken
    static std::int64_t GetRuntimeFreeMemory();   // that it has taken and doesn't use
    static int GetDeviceAvailableMemoryMb() { return InMegabytes(GetDeviceAvailableMemory()); }
    static int GetDeviceTotalMemoryMb() { return InMegabytes(GetDeviceTotalMemory()); }
    static int GetRuntimeMaxMemoryMb() { return InMegabytes(GetRuntimeMaxMemory()); }
    static int GetRuntimeTotalMemoryMb() { return InMegabytes(GetRuntimeTotalMemory()); }
    static int GetRuntimeFreeMemoryMb() { return InMegabytes(GetRuntimeFreeMemory()); }

    static constexpr int InMegabytes(std::int64_t bytes) {  // rounded down
        constexpr std::int64_t Megabyte = 1048576;
        return bytes < 0 ? -1 : static_cast<int>(bytes / Megabyte);
    }
};

}  // namespace game
