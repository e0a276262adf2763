#pragma once
#include <string>

#include "game/common/Ids.h"

namespace game {

class IGameMetric;

/// A counter as shown in a district's progression.
class IProgressionCounterInfo {
public:
    virtual ~IProgressionCounterInfo() = default;
    virtual ProgressionCounterId Id() const = 0;
    virtual int Current() const = 0;
    virtual game::SpriteAssetId SpriteAssetId() const = 0;
    virtual LocalizationId LocalizedLabelKey() const = 0;
    virtual const std::string& MaxValue() const = 0;  // as shown
    virtual bool IsDeferredExperienceDisplay() const = 0;
};
class IProgressionCounter : public IProgressionCounterInfo {
public:
    /// True if it counted; the reward is the experience earned, otherwise 0.
    virtual bool ConsumeMetric(const IGameMetric& metric, int& experienceReward) = 0;
};

}  // namespace game
