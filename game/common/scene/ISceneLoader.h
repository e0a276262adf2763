#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Ref.h"
#include "engine/base/TypeName.h"
#include "engine/loop/Task.h"
#include "engine/scene/SceneObject.h"

namespace game {
using namespace engine;

class ISceneLoader {
public:
    virtual ~ISceneLoader() = default;
    virtual Task<> Load(std::string name, bool reloadCurrentScene) = 0;
    virtual Task<std::vector<Ref<SceneObject>>> LoadAdditive(std::string name, bool injectDependencies) = 0;
    virtual Task<> Unload(std::string name) = 0;
};

/// The first T on a root object of the loaded scene. An error if there is none.
template <class T>
Task<Ref<T>> LoadAdditiveAndGetComponent(ISceneLoader* loader, std::string name, bool injectDependencies) {
    std::vector<Ref<SceneObject>> roots = co_await loader->LoadAdditive(name, injectDependencies);
    for (const Ref<SceneObject>& root : roots) {
        if (T* component = root ? root->template Get<T>() : nullptr) co_return component;
    }
    throw InvalidOperationError("Component [" + ShortNameOf(typeid(T)) + "] not found in scene [" + name + "]");
}

}  // namespace game
