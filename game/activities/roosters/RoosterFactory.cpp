#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/roosters/IRoosterFightService.h"
#include "game/activities/roosters/RoosterConfigSet.h"
#include "game/activities/roosters/RoosterObject.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class RoosterFactory final : public Implements<IRoosterFactory> {
public:
    RoosterFactory(IObjectResolver* objectResolver, RoosterConfigSet* configSet)
        : _objectResolver(*objectResolver), _configSet(*configSet) {}
    SceneObject* CreateArena(const SceneObject& arena, Vector3 position, Quaternion rotation) override {
        SceneObject* copy = SceneObject::Clone(arena, nullptr, false);
        copy->GetTransform().SetPosition(position);
        copy->GetTransform().SetRotation(rotation);
        _objectResolver.Inject(*copy);
        copy->SetActive(true);
        return copy;
    }
    RoosterObject* CreateRooster(const std::string& id, Vector3 position, Quaternion rotation) override {
        const RoosterConfig* config = _configSet.GetConfig(id);
        if (config == nullptr) throw KeyNotFoundError("There is no rooster \"" + id + "\"");
        return CreateArena(*config->prefab, position, rotation)->Get<RoosterObject>();
    }

private:
    IObjectResolver& _objectResolver;
    RoosterConfigSet& _configSet;
};

}  // namespace

BINDING(RoosterFactory) { builder.BindInterfacesTo<RoosterFactory>(); }

}  // namespace game
