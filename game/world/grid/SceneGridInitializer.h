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

/// The city builder's results for one cell.
struct BakedGridCell {
    int X = 0, Z = 0;
    std::vector<NpcNavmeshSpawnAreaSegment> People;
    std::vector<CarSpawnAreaSegment> Cars;
    std::vector<std::array<int, 2>> Ways;  // links, by the indices of their waypoints in the repository

    DESCRIBED(BakedGridCell)
};

/// Loads the grid that was built for the scene.
class SceneGridInitializer : public Component {
public:
    Vector2 Start{0};                  // x and z of the world; corner of the first cell
    int Width = 0, Height = 0;         // cells
    std::vector<BakedGridCell> Cells;  // only those with contents
    const SceneGridConfig* GridConfig = nullptr;
    Ref<game::NavigationWaypointRepository> NavigationWaypointRepository;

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
