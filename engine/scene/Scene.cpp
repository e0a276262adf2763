/*
 * Keeps track of the loaded scenes and their root objects, and searches them by tag. A root's
 * transform holds its place in the scene's list, so Remove can leave a gap there without
 * searching, and Tidy closes the gaps later. The active and the kept scene are made when first
 * asked for.
 */
#include "engine/scene/Scene.h"

#include <algorithm>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

struct Scenes {
    std::vector<Scene*> Loaded;
    Scene* Active = nullptr;
    Scene* Kept = nullptr;
};
Scenes& All() {
    static auto& scenes = *new Scenes;  // objects may still leave their scene while the program exits
    return scenes;
}

}  // namespace

Scene::Scene(std::string name, bool isListed) : _name(std::move(name)) {
    if (isListed) All().Loaded.push_back(this);
}

Scene::~Scene() {
    // Roots returns a copy, so the loop isn't disturbed when a root leaves the list while it is
    // destroyed.
    for (SceneObject* root : Roots()) root->DestroyNow();
    Scenes& all = All();
    std::erase(all.Loaded, this);
    // Forgotten here, so that the next call of Active makes an empty scene instead of returning a
    // dead one.
    if (all.Active == this) all.Active = nullptr;
    if (all.Kept == this) all.Kept = nullptr;
}

Scene& Scene::Active() {
    if (All().Active == nullptr) All().Active = new Scene("Empty");
    return *All().Active;
}
void Scene::SetActive(Scene& scene) { All().Active = &scene; }
Scene& Scene::Kept() {
    if (All().Kept == nullptr) All().Kept = new Scene("Kept");
    return *All().Kept;
}
Scene& Scene::Hidden() {
    static auto& hidden = *new Scene("Templates", false);
    return hidden;
}
// A view of the live list: making or deleting a scene changes it, so copy it before doing that in
// a loop.
std::span<Scene* const> Scene::Loaded() { return All().Loaded; }

void Scene::Add(SceneObject& root) {
    root._scene = this;
    root.GetTransform()._index = static_cast<int>(_roots.size());
    _roots.push_back(&root);
}

void Scene::Remove(int index) {
    _roots[static_cast<std::size_t>(index)] = nullptr;
    // Of 4 places, the third removal tidies: 3 * 2 > 4, while 2 * 2 isn't.
    if (++_gaps * 2 > static_cast<int>(_roots.size())) Tidy();
}

void Scene::Tidy() {
    if (std::exchange(_gaps, 0) == 0) return;
    std::erase(_roots, nullptr);
    for (std::size_t i = 0; i < _roots.size(); ++i) _roots[i]->GetTransform()._index = static_cast<int>(i);
}

std::vector<SceneObject*> Scene::Roots() const {
    std::vector<SceneObject*> roots;
    std::copy_if(_roots.begin(), _roots.end(), std::back_inserter(roots), [](auto* root) { return root != nullptr; });
    return roots;
}

std::vector<SceneObject*> Scene::FindAllByTag(std::string_view tag) {
    std::vector<SceneObject*> found;
    auto visit = [&](auto& self, SceneObject& object) -> void {
        // Leaves out the whole branch below an inactive object.
        if (!object.IsActive()) return;
        if (object.Tag() == tag) found.push_back(&object);
        for (int i = 0; i < object.GetTransform().ChildCount(); ++i)
            self(self, object.GetTransform().Child(i)->Object());
    };
    for (Scene* scene : Loaded()) {
        for (SceneObject* root : scene->Roots()) visit(visit, *root);
    }
    return found;
}

SceneObject* Scene::FindByTag(std::string_view tag) {
    const auto tagged = SceneObject::Tagged(tag);
    const auto isOn = [](const SceneObject* object) { return object->IsActiveInHierarchy(); };
    const auto count = std::ranges::count_if(tagged, isOn);
    // With at most one active match the order doesn't matter, and the walk through the scenes is
    // saved. With several, the walk decides which comes first: scenes in loading order, parents
    // before their children.
    if (tag != "Untagged" && count <= 1) return count == 0 ? nullptr : *std::ranges::find_if(tagged, isOn);
    auto found = FindAllByTag(tag);
    return found.empty() ? nullptr : found.front();
}

}  // namespace engine
