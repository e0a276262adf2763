#include "game/common/RuntimeUtility.h"

#include <malloc.h>

#include "engine/loop/Waits.h"
#include "engine/program/Device.h"
#include "game/common/log/DevLogs.h"

namespace game {

Task<> ResourcesUtility::UnloadUnusedAssets() {
    if (auto info = DevLogs::Info()) info.Log("Start unloading unused assets");
    co_await NextUpdate{};
    // It takes 20 ms, and the game soon wants small amounts back.
    constexpr std::int64_t Much = 256'000'000;  // bytes
    if (Device::HeapMemory() - Device::UsedHeapMemory() > Much) malloc_trim(0);
    if (auto info = DevLogs::Info()) info.Log("End unloading unused assets");
}

const Member* ReflectionUtility::FindInstanceField(const Type& type, std::string_view fieldName) {
    for (const Member& member : type.Members()) {
        if (member.Name == fieldName) return &member;
    }
    DevLogs::LogError("Field with name " + std::string(fieldName) + " not found in type " + std::string(type.Name()));
    return nullptr;
}

}  // namespace game
