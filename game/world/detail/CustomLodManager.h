#pragma once
#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "engine/container/EntryPoints.h"
#include "game/common/INeedInitialize.h"
#include "game/world/detail/CustomLodGrid.h"

namespace engine {
class Transform;
}

namespace game {

class ICustomLodConfigurations;

/// The grids that simplify costly things with their distance from the camera.
class CustomLodManager final : public Implements<INeedInitialize, ITickable> {
public:
    explicit CustomLodManager(ICustomLodConfigurations* configurations);
    ~CustomLodManager();
    static CustomLodManager* Instance() { return s_instance; }  // for scene components; nullptr if there is none

    ICustomLodGrid* BaseGrid() const { return _baseGrid.get(); }
    ICustomLodGrid* DynamicObjectsGrid() const { return _dynamicObjectsGrid.get(); }
    ICustomLodGrid* MissionsGrid() const { return _missionsGrid.get(); }
    void Initialize() override { _isInitialized = true; }
    void Tick() override;

private:
    bool TryFindAnchor();

    inline static CustomLodManager* s_instance = nullptr;
    Owned<CustomLodGrid> _baseGrid, _dynamicObjectsGrid, _missionsGrid;
    Ref<Transform> _anchorTransform;
    bool _isInitialized = false;
};

}  // namespace game
