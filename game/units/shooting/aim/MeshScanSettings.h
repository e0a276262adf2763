#pragma once
#include "engine/storage/Preferences.h"

namespace game {
using namespace engine;

/// For developers: the player's search volume is shown, and tested as exactly as it is drawn.
struct MeshScanSettings {
    static bool ShowMeshScanVolume() { return Preferences::GetBool("ShowMeshScanVolume"); }
    static void SetShowMeshScanVolume(bool isShown) { Preferences::SetBool("ShowMeshScanVolume", isShown); }
};

}  // namespace game
