#pragma once
#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

class ICrime;

/// How badly the player is wanted.
class ICrimeStarsSystem {
public:
    virtual ~ICrimeStarsSystem() = default;
    virtual IReadOnlyReactiveProperty<int>& CurrentStarsAmount() = 0;
    virtual IReadOnlyReactiveProperty<float>& TotalCrimeAmount() = 0;
    virtual void CriminalDetected() = 0;  // restarts the time for which the stars last
    virtual void CriminalMet() = 0;       // an officer sent after him has come close
    virtual bool IsCriminalMet() const = 0;
    /// Game time when the police last knew where he was: after a crime, or when an officer sees him. Until the first
    /// officer has met him, people keep telling them.
    virtual float LastNoticeTime() = 0;
    virtual void Reset() = 0;
};

class ICrimeStarsCheatService {
public:
    virtual ~ICrimeStarsCheatService() = default;
    virtual void SetTotalCrime(float totalCrime) = 0;
};

class ICrimeDetectionResolver {
public:
    virtual ~ICrimeDetectionResolver() = default;
    virtual bool CanPoliceIgnore(ICrime& crime, bool hasPoliceStars) const = 0;
};

}  // namespace game
