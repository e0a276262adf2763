#pragma once
#include "engine/base/Ref.h"
#include "engine/scene/Scene.h"

namespace game {
using namespace engine;

/// A component with a single instance: class EffectsInvoker : public Singletone<EffectsInvoker>
/// It is found in the loaded scenes, or created on its own object, which survives scene loads.
template <class T> class Singletone : public Component {
public:
    static T& Instance() {
        if (!s_instance && !TryFindInstance(s_instance)) s_instance = InstantiateInstance();
        return *s_instance;
    }
    static void PrewarmSingletone() { Instance(); }
    static bool TryFindInstance(Ref<T>& instance) {
        instance = Scene::FindFirst<T>();
        return static_cast<bool>(instance);
    }

private:
    static T* InstantiateInstance() {
        SceneObject* object = SceneObject::Create(ComponentClassOf<T>().Name());
        object->KeepAcrossScenes();
        return object->template Add<T>();
    }
    inline static Ref<T> s_instance;
};

}  // namespace game
