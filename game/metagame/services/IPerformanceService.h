/*
 * Contracts for choosing the quality level, with its performance settings, and for turning a
 * dynamic controller on and off. Callers set the level or move it by steps, and listeners hear of
 * new settings through an event.
 */
#pragma once
#include "engine/base/Event.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/core/QualityLevel.h"

namespace game {
using namespace engine;

struct PerformanceSettingsData;

class IPerformanceService : public Extends<INeedInitialize> {
public:
    // Handlers get the settings by reference, so one that needs them later should keep a copy.
    virtual Event<const PerformanceSettingsData&>& OnSettingsUpdated() = 0;
    virtual int CurrentQualityIndex() const = 0;
    virtual QualityLevel CurrentQualityLevel() const = 0;
    virtual const PerformanceSettingsData& CurrentPerformanceSettings() const = 0;
    virtual void SetIsBattleStarted(bool isStarted) = 0;  // battles have their own frame rate
    virtual void SetQualityLevel(QualityLevel qualityLevel) = 0;
    virtual bool TryDowngrade() = 0;  // by one step
    virtual bool TryUpgrade() = 0;
};
class IDynamicPerformanceController {
public:
    virtual ~IDynamicPerformanceController() = default;
    virtual bool IsActive() const = 0;
    virtual void SetIsActive(bool isActive) = 0;
};

}  // namespace game
