#pragma once
#include <span>
#include <string>

#include "engine/base/Event.h"
#include "game/units/minds/sensors/CrimeType.h"

namespace game {
using namespace engine;

class ICrime;
class IUnit;

class ICrimeRepository {
public:
    virtual ~ICrimeRepository() = default;
    virtual std::span<ICrime* const> Crimes() const = 0;
    virtual void RegisterCrime(ICrime* crime) = 0;  // replaces a similar one if there is one
    virtual void Clear() = 0;
    virtual CrimeStatus GetStatus(IUnit* unit) const = 0;                   // at that unit's position
    virtual CrimeStatus GetStatus(IUnit* unit, IUnit* criminal) const = 0;  // counts only this criminal
    virtual Event<ICrime*>& OnCrimeRegistered() = 0;                        // only for new ones
    virtual Event<ICrime*>& OnCrimeRepeated() = 0;
};

/// Crimes aren't registered while anybody is blocking this.
class ICrimeRepositoryService {
public:
    virtual ~ICrimeRepositoryService() = default;
    virtual void BlockCrimeRegistration(const std::string& crimeBlocker) = 0;
    virtual void UnblockCrimeRegistration(const std::string& crimeBlocker) = 0;
};

}  // namespace game
