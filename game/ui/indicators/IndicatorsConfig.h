#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/Sprite.h"

namespace game {
using namespace engine;

enum class IndicatorType {
    EnemyAlert = 1,
    ObjectOfInterest = 2,
    ReachPoint = 3,
    Encounter = 4,
    Search = 5,
    Outpost = 6,
    OffScreen = 7,
    Tornado = 8,
    Star = 9,
    Car = 10,
    Bored = 11,
};
DESCRIBE_ENUM(IndicatorType, EnemyAlert, ObjectOfInterest, ReachPoint, Encounter, Search, Outpost, OffScreen, Tornado,
              Star, Car, Bored)
struct IndicatorSettings {
    IndicatorType Type = IndicatorType::EnemyAlert;
    Sprite Icon;
    Vector2 IconSize{0};
    bool ShowArrow = false;
    Color IconColor;
    Color ArrowColor;
    bool ShowIconOffScreen = false;

    DESCRIBED(IndicatorSettings)
};
struct IndicatorsConfig {
    std::vector<IndicatorSettings> IndicatorSettingsList;

    const IndicatorSettings* Get(IndicatorType type) const {  // nullptr: none
        for (const IndicatorSettings& settings : IndicatorSettingsList) {
            if (settings.Type == type) return &settings;
        }
        return nullptr;
    }

    DESCRIBED(IndicatorsConfig)
};

}  // namespace game
