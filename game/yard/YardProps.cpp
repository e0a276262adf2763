// Lets play scripts damage and query breakable things by name, in any scene.
#include <algorithm>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "game/common/scene/IGameObjectRegistry.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/damage/DestroyableUtility.h"

namespace game {
namespace {

// Gives scripts access to breakable things by their object names. Named does the lookup for both
// the hit step and the state query: it returns the first match in the active scene, so a second
// thing of the same name can't be reached, and it throws if there is no match. The tag query is
// separate and gets its objects from the registry.
DestroyableProps& Named(std::string_view name) {
    for (DestroyableProps* props : Scene::FindAll<DestroyableProps>(true)) {
        const bool isHere = &props->Object().GetScene() == &Scene::Active();  // and not in a pool
        if (isHere && props->Object().Name() == name) return *props;
    }
    throw InvalidOperationError("Nothing that breaks is called " + std::string(name));
}

Task<> Hit(ScriptArguments arguments) {
    Named(arguments.Text(0)).TakeHit(DestroyableUtility::ConstructDamage(nullptr, arguments.Number(1)));
    co_return;
}

struct ThingAnswer {
    DESCRIBED(ThingAnswer)
    float health = 0;
    bool destroyed = false;
    bool upright = false;
    Vector3 position{0};  // m
};
DESCRIBE(ThingAnswer, health, destroyed, upright, position)

ThingAnswer Describe(IObjectResolver&, std::string_view name) {
    const DestroyableProps& props = Named(name);
    const Transform& place = props.GetTransform();
    // The values must keep the order of the fields in ThingAnswer. Upright means a tilt of less
    // than about 25 degrees, as in the car's answer.
    return {props.CurrentHealth(), props.IsDestroyed(), place.Up().y > 0.9f, place.Position()};
}

const ScriptStep s_hit{"yardHit", "THING DAMAGE", "hits a thing in the yard", &Hit};
const Query s_thing{"yardThing", "a thing in the yard", &Describe};

// Gives one name for each object found, so two objects with the same name make it appear twice.
std::vector<std::string> Tagged(IObjectResolver& game, std::string_view tag) {
    std::vector<std::string> names;
    for (const SceneObject* object : game.Resolve<IGameObjectRegistry>()->FindGameObjects(std::string(tag))) {
        names.push_back(object->Name());
    }
    return names;
}
const Query s_tagged{"yardTagged", "the things that have this tag now", &Tagged};

}  // namespace
}  // namespace game
