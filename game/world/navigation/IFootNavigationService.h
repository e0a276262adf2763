#pragma once
#include <memory>
#include <optional>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct MapIconViewModel;

/// Guides a player on foot to a marker.
class IFootNavigationService {
public:
    virtual ~IFootNavigationService() = default;
    virtual void SetMarkerPosition(std::optional<Vector2> markerPosition, bool forceRecalculate) = 0;  // x and z
    // When to look for a new route: this many metres off it, or after this many seconds. Negative: never.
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
