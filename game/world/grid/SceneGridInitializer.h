#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "game/common/grid/ISpawnAreaSegment.h"

namespace game {

class ISceneGridService;
class NavigationWaypointRepository;
class SceneGrid;
struct SceneGridConfig;

/// What the city builder found in one cell.
struct BakedGridCell {
    int X = 0, Z = 0;
    std::vector<NpcNavmeshSpawnAreaSegment> People;
    std::vector<CarSpawnAreaSegment> Cars;
    std::vector<std::array<int, 2>> Ways;  // links, by the places of their waypoints in the repository

    DESCRIBED(BakedGridCell)
};

/// Loads the grid that was built for the scene.
class SceneGridInitializer : public Component {
public:
    Vector2 Start{0};                  // x and z of the world, of the first cell's corner
    int Width = 0, Height = 0;         // cells
    std::vector<BakedGridCell> Cells;  // that have something
    const SceneGridConfig* GridConfig = nullptr;
    Ref<NavigationWaypointRepository> NavigationWaypointRepository;

    SceneGridInitializer();
    ~SceneGridInitializer() override;
    void Construct(ISceneGridService* sceneGridService);
    const SceneGrid* Grid() const { return _grid.get(); }

protected:
    void OnDestroyed() override;

private:
    ISceneGridService* _sceneGridService = nullptr;
    std::unique_ptr<SceneGrid> _grid;

    DESCRIBED(SceneGridInitializer)
};

}  // namespace game
