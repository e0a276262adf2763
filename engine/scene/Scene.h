#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

/// A loaded level: the roots of its objects.
class Scene {
public:
    explicit Scene(std::string name, bool isListed = true);
    ~Scene();
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;

    /// The scene that new roots are added to; always exists.
    static Scene& Active();
    static void SetActive(Scene& scene);
    /// For objects that survive loading.
    static Scene& Kept();
    static std::span<Scene* const> Loaded();
    /// For templates: skipped by searches, and outlives all others.
    static Scene& Hidden();

    const std::string& Name() const { return _name; }
    std::vector<SceneObject*> Roots() const;  // in order

    /// Searches all loaded scenes; skips inactive objects unless asked.
    template <class T> static T* FindFirst(bool inactiveToo = false);
    template <class T> static std::vector<T*> FindAll(bool inactiveToo = false);
    static SceneObject* FindByTag(std::string_view tag);
    static std::vector<SceneObject*> FindAllByTag(std::string_view tag);

private:
    friend class SceneObject;
    friend class Transform;
    void Add(SceneObject& root);
    void Remove(int index);
    void Tidy();

    std::string _name;
    std::vector<SceneObject*> _roots;  // removed ones are nullptr until the next tidying
    int _gaps = 0;
};

template <class T> std::vector<T*> Scene::FindAll(bool inactiveToo) {
    std::vector<T*> all;
    for (Scene* scene : Loaded()) {
        for (SceneObject* root : scene->Roots()) {
            if (!inactiveToo && !root->IsActive()) continue;
            for (T* found : root->GetAllInChildren<T>(inactiveToo)) all.push_back(found);
        }
    }
    return all;
}

template <class T> T* Scene::FindFirst(bool inactiveToo) {
    for (Scene* scene : Loaded()) {
        for (SceneObject* root : scene->Roots()) {
            if (!inactiveToo && !root->IsActive()) continue;
            if (T* found = root->GetInChildren<T>(inactiveToo)) return found;
        }
    }
    return nullptr;
}

}  // namespace engine
