#pragma once
#include <memory>
#include <optional>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct MapIconViewModel;

/// Leads a player on foot to a marker.
class IFootNavigationService {
public:
    virtual ~IFootNavigationService() = default;
    virtual void SetMarkerPosition(std::optional<Vector2> markerPosition, bool forceRecalculate) = 0;  // x and z
    // When a new way is sought: after so many metres, after so many seconds. Below 0: never.
    virtual void SetRecalculateDistance(float distance) = 0;
    virtual void SetRecalculateTime(float time) = 0;
};
class INavigationMarkerStorage {
public:
    virtual ~INavigationMarkerStorage() = default;
    virtual std::optional<Vector2> MissionMarkerPosition() const = 0;  // x and z of the world
    virtual std::optional<Vector2> PlayerMarkerPosition() const = 0;   // x and z of the world
    virtual void LinkIconToMissionMarker(std::shared_ptr<MapIconViewModel> icon) = 0;
    virtual void UnlinkMissionMarkerIcon(std::shared_ptr<MapIconViewModel> icon) = 0;
    virtual void LinkIconToPlayerMarker(std::shared_ptr<MapIconViewModel> icon) = 0;
    virtual void UnlinkPlayerMarkerIcon(std::shared_ptr<MapIconViewModel> icon) = 0;
};

}  // namespace game
