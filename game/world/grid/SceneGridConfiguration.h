/*
 * Serves grid settings from the shared config, and keeps the tick switch as its own state so that
 * setting it leaves the config alone.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/world/grid/SceneGridConfig.h"

namespace game {

class IConfigProviderService;

class SceneGridConfiguration final : public Implements<ISceneGridConfiguration> {
public:
    explicit SceneGridConfiguration(IConfigProviderService* configProviderService);
    float CellSize() const override;
    bool DisableTick() const override { return _disableTick; }
    void SetDisableTick(bool disable) override { _disableTick = disable; }
    bool ShufflePerimeterCells() const override;

private:
    // Not a copy, so the config must outlive this object.
    const SceneGridConfig& _config;
    bool _disableTick = false;
};

}  // namespace game
