#pragma once
#include <vector>

#include "game/ui/map/MapStorage.h"
#include "game/world/navigation/INavigationController.h"
#include "game/world/navigation/NavigationPathBuilder.h"

namespace game {

struct NavigationPathUtility {
    /// The lines of a route with at least one waypoint.
    static void CreateMapLines(const NavigationPath& path, std::vector<MapLine>& mapLines);
};
struct MapLineUtility {
    static float CalculateDistance(const std::vector<MapLine>& lines);  // m
};

class INavigationService {
public:
    virtual ~INavigationService() = default;
    virtual void UpdatePath(Vector2 startPosition, Vector2 endPosition) = 0;
    virtual void ShowStraightWay(Vector2 startPosition, Vector2 endPosition) = 0;  // across squares and parks
    virtual void ClearPath() = 0;
};

/// Draws the route to one marker on the map: solid along the streets, dashed to and from them.
class NavigationService final : public Implements<INavigationService> {
public:
    NavigationService(Owned<MapLineStorage> solidLineStorage, Owned<MapLineStorage> dashedLineStorage,
                      INavigationController* navigationController);
    void UpdatePath(Vector2 startPosition, Vector2 endPosition) override;
    void ShowStraightWay(Vector2 startPosition, Vector2 endPosition) override;
    void ClearPath() override;

private:
    Owned<MapLineStorage> _solidLineStorage, _dashedLineStorage;
    Owned<NavigationPathBuilder> _navigationPathBuilder1, _navigationPathBuilder2;
    std::vector<MapLine> _path1MapLines, _path2MapLines;
};

}  // namespace game
