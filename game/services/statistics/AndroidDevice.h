#pragma once
#include <cstdint>

#include "engine/program/Device.h"

namespace game {

/// Memory of the device and of this program. What the system does not tell is -1.
struct AndroidDevice {
    static std::int64_t GetDeviceAvailableMemory();  // bytes, as all without "Mb"
    static std::int64_t GetDeviceTotalMemory();
    static std::int64_t GetRuntimeMaxMemory();    // that the program may take
    static std::int64_t GetRuntimeTotalMemory();  // that it has taken
    static std::int64_t GetRuntimeFreeMemory();   // that it has taken and doesn't use
    static int GetDeviceAvailableMemoryMb() { return engine::Device::InMegabytes(GetDeviceAvailableMemory()); }
    static int GetDeviceTotalMemoryMb() { return engine::Device::InMegabytes(GetDeviceTotalMemory()); }
    static int GetRuntimeMaxMemoryMb() { return engine::Device::InMegabytes(GetRuntimeMaxMemory()); }
    static int GetRuntimeTotalMemoryMb() { return engine::Device::InMegabytes(GetRuntimeTotalMemory()); }
    static int GetRuntimeFreeMemoryMb() { return engine::Device::InMegabytes(GetRuntimeFreeMemory()); }
};

}  // namespace game
