/*
 * Turns the baked cell data of a scene into a live SceneGrid and hands it to the grid service. The
 * order matters: cells, then their segments, then the chunks' flags, and the service last.
 */
#include "game/world/grid/SceneGridInitializer.h"

#include "game/world/grid/SceneGrid.h"
#include "game/world/grid/SceneGridConfig.h"
#include "game/world/navigation/NavigationWaypoint.h"

namespace game {

DESCRIBE(BakedGridCell, X, Z, People, Cars, Ways)
DESCRIBE(SceneGridInitializer, Start, Width, Height, Cells, GridConfig, NavigationWaypointRepository)

SceneGridInitializer::SceneGridInitializer() = default;
// Defined here because destroying the unique_ptr needs the full SceneGrid type, which the header
// only declares.
SceneGridInitializer::~SceneGridInitializer() = default;

void SceneGridInitializer::Construct(ISceneGridService* sceneGridService) {
    _sceneGridService = sceneGridService;
    _grid = std::make_unique<SceneGrid>(Start, Width, Height, GridConfig->CellSize, GridConfig->ChunkSize);
    for (const BakedGridCell& baked : Cells) {
        GridCell* cell = _grid->GetCell(baked.X, baked.Z);
        // An address outside Width and Height is skipped without an error.
        if (cell == nullptr) continue;
        for (const NpcNavmeshSpawnAreaSegment& people : baked.People)
            cell->AddSpawnSegment(SceneGridUtility::NpcDynamicObjectGroup,
                                  std::make_shared<NpcNavmeshSpawnAreaSegment>(people));
        for (const CarSpawnAreaSegment& cars : baked.Cars)
            cell->AddSpawnSegment(SceneGridUtility::CarDynamicObjectGroup, std::make_shared<CarSpawnAreaSegment>(cars));
        for (const auto& [first, second] : baked.Ways) {
            const auto& waypoints = NavigationWaypointRepository->waypoints;
            auto way = std::make_shared<NavigationAreaSegment>();
            // A bad index throws out_of_range; a negative one becomes a huge unsigned number and
            // throws as well.
            way->Waypoint1 = waypoints.at(static_cast<std::size_t>(first)).Get();
            way->Waypoint2 = waypoints.at(static_cast<std::size_t>(second)).Get();
            cell->AddSpawnSegment(SceneGridUtility::NavigationDynamicObjectGroup, std::move(way));
        }
    }
    // Without this the flags stay false, and the service's closest and far-away searches would
    // skip every chunk.
    for (IGridChunk* chunk : _grid->Chunks()) chunk->RefreshSpawnSegments();
    _sceneGridService->SetGrid(_grid.get());
}

void SceneGridInitializer::OnDestroyed() {
    // Null if Construct never ran. The service must let go while _grid still owns the cells, since
    // RemoveGrid disables the active ones.
    if (_sceneGridService != nullptr) _sceneGridService->RemoveGrid();
}

}  // namespace game
