/*
 * Loads a level from its JSON file in a coroutine spread over several frames, and finds or unloads
 * levels by name. Load reads the objects, moves the roots to a new scene, removes the other scenes
 * in single mode, injects the services and finally sets which roots are active.
 */
#include "engine/scene/SceneLoading.h"

#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Templates.h"
#include "engine/storage/Content.h"

namespace engine {

std::shared_ptr<SceneLoading> SceneLoading::Start(std::string name, SceneMode mode, IObjectResolver* resolver) {
    auto loading = MakeShared<SceneLoading>(std::move(name));
    loading->_done = loading->Load(mode, resolver);
    return loading;
}

namespace {

std::string PathOf(std::string_view name) { return "scenes/" + std::string(name) + ".json"; }

}  // namespace

bool SceneLoading::Exists(std::string_view name) { return Content::Exists(PathOf(name)); }

Task<Scene*> SceneLoading::Load(SceneMode mode, IObjectResolver* resolver) {
    const std::string path = PathOf(_name);
    if (!Exists(_name)) throw KeyNotFoundError("There is no scene \"" + _name + "\"");
    co_await NextUpdate{};
    std::vector<bool> wasActive;
    // Refs, because roots may be destroyed during the wait below or by later steps; hence the
    // checks from there on.
    std::vector<Ref<SceneObject>> roots;
    for (SceneObject* root : Templates::Read(Content::Read(path), "content/" + path, wasActive))
        roots.emplace_back(root);
    _progress = 0.9f;
    auto* scene = new Scene(_name);  // from here on it keeps track of the roots, even if some are removed
    for (const Ref<SceneObject>& root : roots) root->MoveTo(*scene);
    co_await NextUpdate{};

    if (mode == SceneMode::Single) {
        // A copy, since deleting a scene erases it from the list behind Loaded.
        std::vector<Scene*> others(Scene::Loaded().begin(), Scene::Loaded().end());
        for (Scene* other : others) {
            if (other != scene && other != &Scene::Kept()) delete other;
        }
        Scene::SetActive(*scene);
    }
    // Has to come before the roots are activated: that runs OnCreated, which relies on Construct
    // having been called.
    if (resolver != nullptr) {
        for (const Ref<SceneObject>& root : roots) {
            if (root) resolver->Inject(*root);
        }
    }
    // The two lists are matched by index, so a destroyed root keeps its place as an empty Ref.
    for (std::size_t i = 0; i < roots.size(); ++i) {
        if (roots[i]) roots[i]->SetActive(wasActive[i]);
    }
    _progress = 1;
    co_return scene;
}

Task<> SceneLoading::Show(std::string name) {
    // Held until the end, because Load still uses the object's fields after its waits.
    const std::shared_ptr<SceneLoading> loading = Start(std::move(name), SceneMode::Single);
    co_await loading->Done();
}

Scene* SceneLoading::Find(std::string_view name) {
    for (Scene* scene : Scene::Loaded()) {
        if (scene->Name() == name) return scene;
    }
    return nullptr;
}

Task<> SceneLoading::Unload(std::string name) {
    co_await NextUpdate{};
    // Looked up after the wait, when the scene may be gone; deleting nullptr does nothing.
    delete Find(name);
}

}  // namespace engine
