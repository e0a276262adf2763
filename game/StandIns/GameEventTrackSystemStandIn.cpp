/*
 * Binds a tracker that ignores what it is told about the game. Attacks, impacts, crimes, collected
 * items, shots and cash flow can be reported at any time; nothing is stored or passed on, and no
 * method returns a value.
 */
#include "engine/container/Implements.h"
#include "game/Features/GameEventTrack/IGameEventTrackSystem.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoEventTracking final : public Implements<IGameEventTrackSystem> {
public:
    void PlayerAttacked(const std::string&) override {}
    void TargetImpacted(const std::string&, const std::string&, float) override {}
    void CrimeCommited(CrimeType, float, Vector3) override {}
    void ItemCollected(const std::string&, int) override {}
    void ShootButtonPressed(float, const std::string&) override {}
    void CityCashFlow(const std::string&, int, const std::string&) override {}
};

}  // namespace

STAND_IN(GameEventTrackSystem) { builder.Bind<IGameEventTrackSystem, NoEventTracking>(); }

}  // namespace game
