#pragma once
#include "game/Units/CoreUnit/UnitComponent.h"
#include "game/Units/NPC/NpcRole.h"

namespace game {

class INpcProvider;
class NpcLocalBlackboard;

/// What makes a unit an NPC.
class NpcController : public UnitComponent {
public:
    static constexpr bool Injected = false;  // the unit factory hands the services over
    void Construct(INpcProvider* provider) { _unitsProvider = provider; }

    NpcLocalBlackboard* LocalBlackboard() const;
    NpcRole Role() const;
    void ChangeRole(NpcRole role);
    bool EnableAI() const { return _enableAI; }
    void SetEnableAI(bool enable) { _enableAI = enable; }
    void TakingHit();  // others hear of it

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<NpcLocalBlackboard> localBlackboard;
    INpcProvider* _unitsProvider = nullptr;
    bool _enableAI = false;

    DESCRIBED(NpcController)
};

}  // namespace game
