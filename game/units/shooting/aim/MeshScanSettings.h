#pragma once
#include "engine/storage/Preferences.h"

namespace game {
using namespace engine;

/// For developers: shows the volume in which the player finds targets, and tests with exactly the shape shown.
struct MeshScanSettings {
    static bool ShowMeshScanVolume() { return Preferences::GetBool("ShowMeshScanVolume"); }
    static void SetShowMeshScanVolume(bool isShown) { Preferences::SetBool("ShowMeshScanVolume", isShown); }
};

}  // namespace game
