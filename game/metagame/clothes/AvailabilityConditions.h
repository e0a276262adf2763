#pragma once
#include "engine/base/Type.h"
#include "game/metagame/clothes/IAvailabilityCondition.h"

namespace game {
using namespace engine;

template <class Kind> struct AvailabilityConditionOf : IAvailabilityCondition {
    bool IsMatch(const IAvailabilityCondition& other) const override {
        return dynamic_cast<const Kind*>(&other) != nullptr;
    }
};
struct AvailableByDefaultCondition : AvailabilityConditionOf<AvailableByDefaultCondition> {
    DESCRIBED(AvailableByDefaultCondition)
};
struct AvailableByOfferCondition : AvailabilityConditionOf<AvailableByOfferCondition> {
    DESCRIBED(AvailableByOfferCondition)
};
struct LocatedOnLocationCondition : AvailabilityConditionOf<LocatedOnLocationCondition> {
    DESCRIBED(LocatedOnLocationCondition)
};
struct MissionCompleteConditions : AvailabilityConditionOf<MissionCompleteConditions> {
    DESCRIBED(MissionCompleteConditions)
};

}  // namespace game
