#pragma once
#include <string>

#include "game/common/Ids.h"

namespace game {

class IGameMetric;

/// What a district's progression shows of a counter.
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
    /// Whether it counted; then the player earned that experience, otherwise it is 0.
    virtual bool ConsumeMetric(const IGameMetric& metric, int& experienceReward) = 0;
};

}  // namespace game
