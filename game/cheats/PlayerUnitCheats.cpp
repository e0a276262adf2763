/*
 * Keeps the god mode flag and turns it into the damage switch that lives in EnemyAISettings.
 */
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/settings/IPlayerUnitCheats.h"
#include "game/units/minds/EnemyAISettings.h"

namespace game {
namespace {

class PlayerUnitCheats final : public Implements<IPlayerUnitCheats> {
public:
    bool IsGodModeActive() const override { return _isGodModeActive; }
    void SetIsGodModeActive(bool isActive) override {
        _isGodModeActive = isActive;
        // God mode on means damage off, so the flag is inverted.
        SetCanTakeDamage(!isActive);
    }
    bool CanTakeDamage() const override { return EnemyAISettings::PlayerCanTakeDamage; }
    // Changes the shared setting alone; IsGodModeActive keeps its last answer.
    void SetCanTakeDamage(bool canTakeDamage) override { EnemyAISettings::PlayerCanTakeDamage = canTakeDamage; }

private:
    bool _isGodModeActive = false;
};

}  // namespace

BINDING(PlayerUnitCheats) { builder.Bind<IPlayerUnitCheats, PlayerUnitCheats>(); }

}  // namespace game
