#pragma once
#include <memory>
#include <vector>

#include "game/common/pools/AbstractPoolableElement.h"

namespace engine {
class ParticleSystem;
}

namespace game {

/// Adjusts an effect to the power of its cause, 0..1.
class IEffectElementModificator {
public:
    virtual ~IEffectElementModificator() = default;
    virtual void SetPower(float power) = 0;
};

class EffectElementModificator : public IEffectElementModificator {
public:
    Ref<ParticleSystem> particleSystem;
    DESCRIBED(EffectElementModificator)
};

/// Makes an effect's particles larger, the stronger its cause was.
class EffectElementModificator3dSize final : public EffectElementModificator {
public:
    std::vector<Vector3> minSizeRange, maxSizeRange;  // at no power and at full power
    void SetPower(float power) override;
    DESCRIBED(EffectElementModificator3dSize)
};

/// A pooled effect. The code that takes it may set its lifetime.
class EffectPoolableElement : public AbstractPoolableElement {
public:
    float lifetime = 0;  // s; negative: until somebody returns it
    bool useRealTime = false;
    std::vector<std::shared_ptr<IEffectElementModificator>> modificators;

    void OnRetrieved() override { _timer.Start(*this, lifetime, useRealTime); }
    void OnReturned() override { _timer.Stop(); }
    void SetPower(float power);

protected:
    void OnDestroyed() override { _timer.Release(); }
    void ResetTo(const AbstractPoolableElement& prefab) override;

private:
    PoolableLifetime _timer;
    DESCRIBED(EffectPoolableElement)
};

}  // namespace game
