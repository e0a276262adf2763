#pragma once
#include <cstdint>

#include "engine/program/Device.h"

namespace game {

/// Memory of the device and of this program; -1 if unknown.
struct AndroidDevice {
    static std::int64_t GetDeviceAvailableMemory();  // bytes, like all those without "Mb"
    static std::int64_t GetDeviceTotalMemory();
    static std::int64_t GetRuntimeMaxMemory();    // the most that the program may take
    static std::int64_t GetRuntimeTotalMemory();  // taken by the program
    static std::int64_t GetRuntimeFreeMemory();   // taken but unused
    static int GetDeviceAvailableMemoryMb() { return engine::Device::InMegabytes(GetDeviceAvailableMemory()); }
    static int GetDeviceTotalMemoryMb() { return engine::Device::InMegabytes(GetDeviceTotalMemory()); }
    static int GetRuntimeMaxMemoryMb() { return engine::Device::InMegabytes(GetRuntimeMaxMemory()); }
    static int GetRuntimeTotalMemoryMb() { return engine::Device::InMegabytes(GetRuntimeTotalMemory()); }
    static int GetRuntimeFreeMemoryMb() { return engine::Device::InMegabytes(GetRuntimeFreeMemory()); }
};

}  // namespace game
