#include <algorithm>
#include <unordered_map>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/tutorial/ITutorialService.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class TutorialTargetObjectRegistry final : public Implements<ITutorialTargetObjectRegistry> {
public:
    void RegisterTargetObject(const std::string& tag, SceneObject* targetObject) override {
        _tutorialTargetObjects[tag].emplace_back(targetObject);
    }
    void UnregisterTargetObject(const std::string& tag, SceneObject* targetObject) override {
        const auto known = _tutorialTargetObjects.find(tag);
        if (known == _tutorialTargetObjects.end()) return;
        auto& objects = known->second;
        const auto found = std::find(objects.begin(), objects.end(), targetObject);
        if (found != objects.end()) objects.erase(found);
    }
    std::vector<SceneObject*> FindTargetObjects(const std::string& tag) const override {
        std::vector<SceneObject*> objects;
        const auto known = _tutorialTargetObjects.find(tag);
        if (known == _tutorialTargetObjects.end()) return objects;
        for (const Ref<SceneObject>& object : known->second) {
            if (object) objects.push_back(object.Get());
        }
        return objects;
    }

private:
    std::unordered_map<std::string, std::vector<Ref<SceneObject>>> _tutorialTargetObjects;
};

}  // namespace

BINDING(TutorialTargetObjectRegistry) { builder.Bind<ITutorialTargetObjectRegistry, TutorialTargetObjectRegistry>(); }

}  // namespace game
