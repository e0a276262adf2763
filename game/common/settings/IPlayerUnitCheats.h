#pragma once

namespace game {

struct AgentBehaviourId;
class INpcBlueprint;

class IPlayerUnitCheats {
public:
    virtual ~IPlayerUnitCheats() = default;
    virtual bool IsGodModeActive() const = 0;
    virtual void SetIsGodModeActive(bool isActive) = 0;
    virtual bool CanTakeDamage() const = 0;
    virtual void SetCanTakeDamage(bool canTakeDamage) = 0;
};
class INpcCheatService {
public:
    virtual ~INpcCheatService() = default;
    virtual void Spawn(INpcBlueprint& blueprint) = 0;
    virtual void Clear() = 0;
    virtual void SetAllBehaviours(const AgentBehaviourId& globalBehaviourId) = 0;
};

}  // namespace game
