// Small features that no street uses yet: things that appear when the camera is near, effects that depend on a prop's
// health, and clips started by a script.
#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/container/Query.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/TimelinePlayer.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/world/activators/LodBasedActivator.h"
#include "game/world/detail/AbstractCustomLodObserver.h"
#include "game/world/detail/CustomLodManager.h"
#include "game/world/props/PropsActions.h"
#include "game/world/tornado/AnimationObject.h"

namespace game {
namespace {

/// Shows its object while the camera is near.
class YardNearby : public Component {
protected:
    void OnStart() override {
        const CustomLodManager* details = CustomLodManager::Instance();
        // Without a detail manager the object keeps the state it has in the scene, and _activator
        // stays null.
        if (details == nullptr) return;
        // Turns a level of detail into shown or hidden: level 0 gives true, level 1 or higher
        // gives false.
        _activator = MakeOwned<LodBasedActivator>(GetTransform().Position(), details->BaseGrid(),
                                                  [](int newLod, int) { return newLod == 0; });
        _activator->OnChangeState().Add({this, &YardNearby::Show});
        // Applies the present state at once, because the object would otherwise keep its state
        // from the scene until the next change.
        Show(_activator->IsActive());
    }
    void OnDestroyed() override {
        // The activator is null here if OnStart found no manager.
        if (_activator != nullptr) _activator->Dispose();
    }

private:
    void Show(bool isNear) { Shown->SetActive(isNear); }

    SceneObject* Shown = nullptr;
    Owned<LodBasedActivator> _activator;

    DESCRIBED(YardNearby)
};
DESCRIBE(YardNearby, Shown)

/// Shows effects as a prop loses health.
class YardHealthEffects : public Component {
protected:
    void OnStart() override { Props->OnChangeHealth().Add({this, &YardHealthEffects::OnChangeHealth}); }

private:
    void OnChangeHealth() {
        // Stores the new health and hands back the old in one step. When a prop drops from 1 to
        // 0.6, previous is 1 and _health is 0.6, so each effect can tell which thresholds lie
        // between the two.
        const float previous = std::exchange(_health, Props->CurrentHealthNormalized());
        for (const DestroyablePropsHealthAction& effect : Effects) effect.TryInvoke(_health, previous);
    }

    DestroyableProps* Props = nullptr;
    std::vector<DestroyablePropsHealthAction> Effects;
    // Normalized. It starts at full, so the first change is measured from 1 whatever health the
    // prop began with.
    float _health = 1;

    DESCRIBED(YardHealthEffects)
};
DESCRIBE(YardHealthEffects, Props, Effects)

template <class T> T& Named(std::string_view name) {
    // A match needs both the component and the name: an object of that name without a T is passed
    // over, and the first match wins. It throws rather than returning null, so the callers below
    // use the result without a check.
    for (T* each : Scene::FindAll<T>()) {
        if (each->Object().Name() == name) return *each;
    }
    throw InvalidOperationError("Nothing of that kind is called " + std::string(name));
}
Task<> PlayClip(ScriptArguments arguments) {
    Named<AnimationObject>(arguments.Text(0)).Play();
    co_return;
}
bool HasPlaceInDetail(IObjectResolver&, std::string_view name) {
    return Named<AbstractCustomLodObserver>(name).IsAddressExist();
}
bool IsPlaying(IObjectResolver&, std::string_view name) { return Named<TimelinePlayer>(name).IsPlaying(); }
int CountFlashes(IObjectResolver&, std::string_view name) {
    std::size_t count = 0;
    // Adds up the particles of the systems whose direct parent has this name. Two systems with 3
    // and 5 particles under one thing give 8, while a system on the thing itself or deeper below
    // it does not count. An unknown name gives 0 here, not an error as with Named.
    for (const ParticleSystem* system : Scene::FindAll<ParticleSystem>()) {
        const Transform* stand = system->GetTransform().Parent();
        if (stand != nullptr && stand->Object().Name() == name) count += system->Particles().size();
    }
    return static_cast<int>(count);
}
const Query s_flashes{"yardFlashes", "how many particles a thing in the yard shows", &CountFlashes};
const Query s_detail{"yardDetail", "whether the detail of a thing in the yard depends on its distance from the camera",
                     &HasPlaceInDetail};
const Query s_plays{"yardPlays", "whether a timeline in the yard is playing", &IsPlaying};
const ScriptStep s_clip{"yardClip", "THING", "plays the animation of a thing in the yard", &PlayClip};

}  // namespace
}  // namespace game
