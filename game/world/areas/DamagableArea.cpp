/*
 * A trigger that deals one huge hit to whatever can take damage. It turns its own collider into a
 * trigger on creation, so the object must have one, and marks the hit as drowning.
 */
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IDamagable.h"
#include "game/units/damage/DamageObject.h"

namespace game {

/// Deep water and the like: destroys everything that gets in.
class DamagableArea : public Component {
protected:
    void OnCreated() override { Object().Get<Collider>()->SetTrigger(true); }
    void OnTriggerEntered(Collider&, Collider& other) override {
        constexpr float Deadly = 100000;
        auto* victim = other.Object().Get<IDamagable>();
        // Colliders without an IDamagable on their own object pass through unharmed.
        if (victim == nullptr) return;
        DamageObject* damage = DamageObject::Instantiate();
        damage->data.damage = Deadly;
        damage->data.Attributes = {DamageAttributesUtility::Drowned};
        damage->TemporaryData().ImpactData = ImpactData{};
        victim->TakeHit(damage);
    }

private:
    DESCRIBED(DamagableArea)
};
DESCRIBE(DamagableArea)

}  // namespace game
