/*
 * Plain data for notifications: one list pairs position types with places, the other pairs text
 * types with localisation ids. Neither list enforces unique types or an entry for each type, so
 * code that searches them has to allow for gaps and repeats.
 */
#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

enum class NotificationPopupPositionType { TopLeft, TopRight, MiddleLeft, MiddleRight, BottomLeft, BottomRight };
// The names are listed separately from the enum, so a new enumerator has to be added here as well.
DESCRIBE_ENUM(NotificationPopupPositionType, TopLeft, TopRight, MiddleLeft, MiddleRight, BottomLeft, BottomRight)
enum class NotificationTextType {
    CategoryUnderDevelopment,
    NotEnoughResource,
    NoInternetConnection,
    DailyReward,
    OutOfAmmo,
    IsHunted,
    NoAds
};
DESCRIBE_ENUM(NotificationTextType, CategoryUnderDevelopment, NotEnoughResource, NoInternetConnection, DailyReward,
              OutOfAmmo, IsHunted, NoAds)

struct NotificationPositionConfig {
    NotificationPopupPositionType Type = NotificationPopupPositionType::TopLeft;
    Vector3 Position{0};

    DESCRIBED(NotificationPositionConfig)
};
struct NotificationTextConfig {
    NotificationTextType Type = NotificationTextType::CategoryUnderDevelopment;
    LocalizationId Text;

    DESCRIBED(NotificationTextConfig)
};
struct NotificationConfig {
    std::vector<NotificationPositionConfig> positionConfig;
    std::vector<NotificationTextConfig> textConfig;

    DESCRIBED(NotificationConfig)
};

}  // namespace game
