#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/units/minds/sensors/CrimeType.h"

namespace game {
using namespace engine;

class ICrime;

struct CrimeConfig {
    game::CrimeType CrimeType = game::CrimeType::None;  // flags: applies to each of them
    float Severity = 0;

    DESCRIBED(CrimeConfig)
};

class ICrimeConfigurations {
public:
    virtual ~ICrimeConfigurations() = default;
    virtual const CrimeConfig& GetConfig(CrimeType type) const = 0;
    virtual float CrimeToRadius() const = 0;               // metres per unit of severity
    virtual float CrimeSeverityDecreaseSpeed() const = 0;  // per second
    virtual float GetTotalSeverity(ICrime& crime) const = 0;
};

class ICrimeStarsConfigurations {
public:
    virtual ~ICrimeStarsConfigurations() = default;
    virtual float GetCrimeForStarsAmount(int starsAmount) const = 0;  // from 1
    virtual int GetStarsAmount(float crime) const = 0;
    virtual float GetResetStarsDelay(int stars) const = 0;  // s
    virtual bool IsMinimalCrimeForFirstStar(ICrime& crime) const = 0;
};

struct CrimeConfigSet : ICrimeConfigurations, ICrimeStarsConfigurations {
    using Implemented = InterfaceList<ICrimeConfigurations, ICrimeStarsConfigurations>;
    const CrimeConfig& GetConfig(CrimeType type) const override;
    float CrimeToRadius() const override { return SeverityToRadius; }
    float CrimeSeverityDecreaseSpeed() const override { return SeverityDecreaseSpeed; }
    float GetTotalSeverity(ICrime& crime) const override;
    float GetCrimeForStarsAmount(int starsAmount) const override;
    int GetStarsAmount(float crime) const override;
    float GetResetStarsDelay(int stars) const override;
    bool IsMinimalCrimeForFirstStar(ICrime& crime) const override;

    std::vector<CrimeConfig> Items;
    std::vector<CrimeConfig> policeExtraCrime;  // added if the victim is an officer
    float SeverityToRadius = 0;                 // m per unit of severity
    float SeverityDecreaseSpeed = 0;            // per second
    std::vector<CrimeType> crimeForInstantStar;
    std::vector<int> crimeForStars;         // the severity needed for each star, ascending; at least one
    std::vector<float> delayToRemoveStars;  // s, for each number of stars; at least one

    DESCRIBED(CrimeConfigSet)
};

}  // namespace game
