/*
 * Splits the choice of the player's next activity into narrow contracts: searching for a
 * candidate, storing and reading the selected one, asking for a selection, and cheats that
 * influence the search. Code that only reads the selection can depend on the provider alone.
 */
#pragma once
#include <optional>
#include <span>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "game/metagame/progress/ActivityData.h"

namespace game {
using namespace engine;

struct ActivityCategory;

class IActivitySearchService {
public:
    virtual ~IActivitySearchService() = default;
    // The result is empty when there is no activity to offer, so check it before use.
    virtual std::optional<ActivityData> FindNextPredefinedActivity(
        const std::optional<std::string>& lastActivityId) const = 0;
    // The radius is passed squared: for 50 m, pass 2500. The span only borrows the categories,
    // which must stay alive during the call.
    virtual std::optional<ActivityData> FindMaxPriorityActivity(
        Vector2 playerPosition, float searchRadiusSqr,
        std::span<const ActivityCategory* const> bannedCategories) const = 0;
};
class IActivitySelectionStorage {
public:
    virtual ~IActivitySelectionStorage() = default;
    virtual void SelectActivity(std::optional<ActivityData> activity) = 0;
    virtual void UnselectActivity() = 0;
};
class IActivitySelectionProvider {
public:
    virtual ~IActivitySelectionProvider() = default;
    virtual Event<const std::optional<ActivityData>&>& OnActivityChanged() = 0;
    virtual const std::optional<ActivityData>& Activity() const = 0;
    virtual float HideMarkerDistance() const = 0;  // m
};
class IActivitySelectionService {
public:
    virtual ~IActivitySelectionService() = default;
    virtual Event<const ActivityData&>& ActivityAccepted() = 0;
    virtual Event<const ActivityData&>& ActivitySkipped() = 0;                        // its time ran out
    // Returns nothing: the outcome is reported through ActivityAccepted or ActivitySkipped, so
    // subscribe before calling.
    virtual void RequestActivitySelection(ActivityData activity, float timeout) = 0;  // s
    virtual void UnselectActivity() = 0;
};
class IActivitySelectionCheatProvider {
public:
    virtual ~IActivitySelectionCheatProvider() = default;
    virtual Event<>& BannedCategoriesChanged() = 0;
    virtual std::span<const ActivityCategory* const> BannedCategories() const = 0;  // nullptr: an empty slot
    virtual float NextSearchActivityTime() const = 0;
};

}  // namespace game
