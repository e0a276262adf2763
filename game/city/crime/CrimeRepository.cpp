#include <algorithm>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "game/city/crime/CrimeIdentity.h"
#include "game/city/crime/ICrime.h"
#include "game/common/Binding.h"
#include "game/common/statistics/IGameEventTrackSystem.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/ICrimeRepository.h"
#include "game/units/npc/NpcController.h"

namespace game {
namespace {

bool IsOfficer(const IUnit* unit) {
    const NpcController* npc = unit == nullptr ? nullptr : unit->NpcController();
    return npc != nullptr && npc->Role() == NpcRole::Police;
}

class CrimeRepository final : public Implements<ICrimeRepository, ICrimeRepositoryService, ITickable, IDisposable> {
public:
    explicit CrimeRepository(IGameEventTrackSystem* gameEventTrackSystem)
        : _gameEventTrackSystem(gameEventTrackSystem) {}

    std::span<ICrime* const> Crimes() const override { return _crimes; }
    Event<ICrime*>& OnCrimeRegistered() override { return _onCrimeRegistered; }
    Event<ICrime*>& OnCrimeRepeated() override { return _onCrimeRepeated; }

    void RegisterCrime(ICrime* crime) override {
        if (!_blockers.empty()) {
            crime->Return();
            return;
        }
        if (crime->Criminal() != nullptr && crime->Criminal()->IsPlayer()) {
            _gameEventTrackSystem->CrimeCommited(crime->Type(), crime->TotalSeverity(), crime->SourcePosition());
        }
        const auto twin =
            std::find_if(_crimes.begin(), _crimes.end(), [crime](ICrime* other) { return other->Similar(*crime); });
        if (twin != _crimes.end()) {
            (*twin)->Return();
            *twin = crime;
            return _onCrimeRepeated(crime);
        }
        _crimes.push_back(crime);
        _onCrimeRegistered(crime);
    }
    void Clear() override {
        for (ICrime* crime : _crimes) crime->Return();
        _crimes.clear();
    }
    void Dispose() override { Clear(); }

    /// Officers don't investigate their colleagues' shots.
    CrimeStatus GetStatus(IUnit* unit) const override {
        const bool isOfficer = IsOfficer(unit);
        return StatusOf(unit, [&](const ICrime& crime) { return !isOfficer || !IsOfficer(crime.Criminal()); });
    }
    CrimeStatus GetStatus(IUnit* unit, IUnit* criminal) const override {
        return StatusOf(unit, [criminal](const ICrime& crime) { return crime.Criminal() == criminal; });
    }

    void BlockCrimeRegistration(const std::string& crimeBlocker) override { _blockers.push_back(crimeBlocker); }
    void UnblockCrimeRegistration(const std::string& crimeBlocker) override {
        const auto one = std::find(_blockers.begin(), _blockers.end(), crimeBlocker);
        if (one != _blockers.end()) _blockers.erase(one);
    }

    void Tick() override {
        constexpr float TickDelay = 0.3f;  // s
        const float elapsed = Clock::Time() - _lastTickTime;
        if (elapsed < TickDelay) return;
        _lastTickTime = Clock::Time();
        std::erase_if(_crimes, [elapsed](ICrime* crime) {
            crime->DecreaseSeverity(elapsed);
            if (crime->IsActive()) return false;
            crime->Return();
            return true;
        });
    }

private:
    template <class Counts> CrimeStatus StatusOf(IUnit* unit, Counts counts) const {
        CrimeStatus status;
        const int hash = CrimeIdentity::Of(unit);
        const Vector3 position = unit->Body()->Position();
        int felt = 0;
        for (const ICrime* crime : _crimes) {
            if (!counts(*crime)) continue;
            if (crime->CrimeTargetHash() == hash) status.IsUnitVictim = true;
            const float severity = crime->GetSeverity(position);
            if (severity <= 0) continue;
            status.Severity += severity;
            status.CrimeType = status.CrimeType | crime->Type();
            if ((crime->Type() & DeadlyCrimes) != CrimeType::None)
                status.LastDeadlyTime = std::max(status.LastDeadlyTime, crime->Time());
            status.Position += crime->SourcePosition();
            ++felt;
        }
        if (felt > 0) status.Position /= static_cast<float>(felt);
        return status;
    }

    IGameEventTrackSystem* _gameEventTrackSystem;
    std::vector<ICrime*> _crimes;
    Event<ICrime*> _onCrimeRegistered, _onCrimeRepeated;
    std::vector<std::string> _blockers;
    float _lastTickTime = Clock::Time();
};

}  // namespace

BINDING(CrimeRepository) { builder.BindInterfacesTo<CrimeRepository>(); }

}  // namespace game
