/*
 * Declares two contracts: a source of cover that reports when it becomes usable or stops being so,
 * and a service that switches cover on around a point. The ids from activation are what
 * DeactivateShelters takes later.
 */
#pragma once
#include <span>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IShelterAreaActivator {
public:
    virtual ~IShelterAreaActivator() = default;
    virtual Event<bool>& OnSetActiveState() = 0;
    virtual bool IsActive() const = 0;
};
class IShelterActivationService {
public:
    virtual ~IShelterActivationService() = default;
    /// Returns the ids of the shelters it switched on.
    virtual Task<std::vector<int>> ActivateSheltersInAreaAsync(Vector3 areaCenter, float areaRadius) = 0;
    virtual void DeactivateShelters(std::span<const int> activeShelterIdSet) = 0;
};

}  // namespace game
