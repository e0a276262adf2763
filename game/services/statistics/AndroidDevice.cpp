/*
 * Takes the memory figures from the engine's Device class. The program's limit is the whole device
 * memory, and its free part is a difference: heap 100, used 60, free 40.
 */
#include "game/services/statistics/AndroidDevice.h"

namespace game {

std::int64_t AndroidDevice::GetDeviceAvailableMemory() { return engine::Device::AvailableMemory(); }
std::int64_t AndroidDevice::GetDeviceTotalMemory() { return engine::Device::Memory(); }
std::int64_t AndroidDevice::GetRuntimeMaxMemory() { return engine::Device::Memory(); }
std::int64_t AndroidDevice::GetRuntimeTotalMemory() { return engine::Device::HeapMemory(); }
std::int64_t AndroidDevice::GetRuntimeFreeMemory() {
    return engine::Device::HeapMemory() - engine::Device::UsedHeapMemory();
}

}  // namespace game
