#pragma once
#include <string>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/Features/Crime/ICrime.h"
#include "game/Features/Crime/ICrimeRepository.h"

namespace game {

class IGameEventTrackSystem;

/// The crimes that the city still minds.
class CrimeRepository final : public Implements<ICrimeRepository, ICrimeRepositoryService, ITickable, IDisposable> {
public:
    static constexpr float TickDelay = 0.3f;  // s

    explicit CrimeRepository(IGameEventTrackSystem* gameEventTrackSystem);
    std::span<ICrime* const> Crimes() const override { return _crimes; }
    void RegisterCrime(ICrime* crime) override;
    void Clear() override;
    CrimeStatus GetStatus(IUnit* unit) const override { return StatusOf(*unit, nullptr); }
    CrimeStatus GetStatus(IUnit* unit, IUnit* criminal) const override { return StatusOf(*unit, &criminal); }
    Event<ICrime*>& OnCrimeRegistered() override { return _onCrimeRegistered; }
    void BlockCrimeRegistration(const std::string& crimeBlocker) override { _crimeBlockers.push_back(crimeBlocker); }
    void UnblockCrimeRegistration(const std::string& crimeBlocker) override;
    void Tick() override;
    void Dispose() override { Clear(); }

private:
    CrimeStatus StatusOf(IUnit& unit, IUnit* const* criminal) const;

    IGameEventTrackSystem* _gameEventTrackSystem;
    std::vector<ICrime*> _crimes;
    std::vector<std::string> _crimeBlockers;
    double _nextTickTime;
    Event<ICrime*> _onCrimeRegistered;
};

}  // namespace game
