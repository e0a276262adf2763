#pragma once
#include "engine/base/Lifetime.h"
#include "game/units/skills/IPassiveSkill.h"
#include "game/units/skills/PassiveSkillModel.h"

namespace game {

/// An effect that stays on a unit for a while, or permanently. Skills derive from PassiveSkillOf.
class AbstractPassiveSkill : public Lifetime, public IPassiveSkill {
public:
    const std::string& Key() const override { return _key; }
    const std::string& Family() const override { return _model.skillFamily; }
    float Lifetime() const override { return _lifeTime; }
    std::optional<float> TimeLeft() override;
    bool IsActive() const override { return _isActive; }
    bool IsEnabled() const override { return _isEnabled; }
    void SetIsEnabled(bool isEnabled) override { _isEnabled = isEnabled; }
    void Activate() override;  // if already active, only restarts its time
    void Deactivate() override;
    void Tick(float step) override;

protected:
    AbstractPassiveSkill(const PassiveSkillModel& model, IUnit* unit)
        : Unit(unit), _model(model), _key(model.SkillKey()) {}
    virtual void EnableOnUnit() = 0;
    virtual void DisableOnUnit() = 0;
    virtual void OnTick(float) {}

    IUnit* const Unit;

private:
    bool TryDeactivate();  // false: it never ends

    const PassiveSkillModel& _model;
    std::string _key;
    bool _isActive = false, _isEnabled = false;
    float _lifeTime = 0;
};

/// A skill with its model.
template <class ModelKind> class PassiveSkillOf : public AbstractPassiveSkill {
protected:
    PassiveSkillOf(const ModelKind& model, IUnit* unit) : AbstractPassiveSkill(model, unit), Model(model) {}
    const ModelKind& Model;
};

}  // namespace game
