#pragma once
#include "engine/base/Type.h"

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

class ICarAI;
class INpcProvider;
class IPlayerProvider;
class IUnit;
struct UnitPreset;

/// Finds the unit for a role in a cutscene.
class ICutsceneUnitProvider {
public:
    virtual ~ICutsceneUnitProvider() = default;
    virtual IUnit* Unit() const = 0;  // nullptr if there is none
    virtual void Prepare(IObjectResolver& container) = 0;
};
class CutscenePlayerUnitProvider final : public ICutsceneUnitProvider {
public:
    IUnit* Unit() const override;
    void Prepare(IObjectResolver& container) override;

private:
    IPlayerProvider* _playerProvider = nullptr;
    DESCRIBED(CutscenePlayerUnitProvider)
};
/// Provides one of the living enemies of a kind.
class CutsceneEnemyUnitProvider final : public ICutsceneUnitProvider {
public:
    IUnit* Unit() const override;
    void Prepare(IObjectResolver& container) override;

    const UnitPreset* preset = nullptr;
    int number = 0;  // from 0

private:
    INpcProvider* _unitsProvider = nullptr;
    DESCRIBED(CutsceneEnemyUnitProvider)
};

class ICutsceneCarProvider {
public:
    virtual ~ICutsceneCarProvider() = default;
    virtual ICarAI* Car() const = 0;  // nullptr if there is none
    virtual void Prepare(IObjectResolver& container) = 0;
};
/// Provides the car that the player is in, or about to get into.
class PlayerCutsceneCarProvider final : public ICutsceneCarProvider {
public:
    ICarAI* Car() const override;
    void Prepare(IObjectResolver& container) override;

private:
    IPlayerProvider* _playerProvider = nullptr;
    DESCRIBED(PlayerCutsceneCarProvider)
};

}  // namespace game
