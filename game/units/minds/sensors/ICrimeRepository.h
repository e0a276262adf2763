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
    virtual void RegisterCrime(ICrime* crime) = 0;  // in place of a similar one, if there is one
    virtual void Clear() = 0;
    virtual CrimeStatus GetStatus(IUnit* unit) const = 0;                   // where that unit is
    virtual CrimeStatus GetStatus(IUnit* unit, IUnit* criminal) const = 0;  // only that one's crimes
    virtual Event<ICrime*>& OnCrimeRegistered() = 0;                        // a new one
    virtual Event<ICrime*>& OnCrimeRepeated() = 0;
};

/// While anybody blocks it, crimes are not registered.
class ICrimeRepositoryService {
public:
    virtual ~ICrimeRepositoryService() = default;
    virtual void BlockCrimeRegistration(const std::string& crimeBlocker) = 0;
    virtual void UnblockCrimeRegistration(const std::string& crimeBlocker) = 0;
};

}  // namespace game
