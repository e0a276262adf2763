/*
 * Parses a JSON text once, at construction, and then hands out a pointer to that same
 * configuration. The pointer is valid as long as this object lives, and changes made through it
 * are seen by later callers.
 */
#pragma once
#include <string_view>

#include "engine/base/JsonReader.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/IGameConfigProvider.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

/// A configuration written directly in the test.
struct AuthoredGameConfig final : Implements<IGameConfigProvider> {
    AuthoredGameConfig() = default;
    explicit AuthoredGameConfig(std::string_view json) { ReadJson(json, "test", Config); }
    GameConfig* Get() override { return &Config; }
    GameConfig Config;
};

}  // namespace game
