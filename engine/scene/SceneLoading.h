#pragma once
#include <string>
#include <vector>

#include "engine/loop/Task.h"
#include "engine/scene/Scene.h"

namespace engine {

class IObjectResolver;

enum class SceneMode : std::uint8_t {
    Single,  // replaces all others, except for kept objects
    Additive,
};

/// Loads content/scenes/NAME.json into the world, spread over several frames.
class SceneLoading : public Lifetime {
public:
    /// Stops if its owner releases it. With a resolver, every component's Construct gets its services before any hook
    /// runs.
    [[nodiscard]] static std::shared_ptr<SceneLoading> Start(std::string name, SceneMode mode,
                                                             IObjectResolver* resolver = nullptr);
    /// Replaces all scenes with this one, without services; nothing needs to be kept.
    static Task<> Show(std::string name);
    /// Ends all objects of the scene in the next update. Doing so twice is allowed.
    static Task<> Unload(std::string name);
    static bool Exists(std::string_view name);  // whether its file exists
    static Scene* Find(std::string_view name);  // a loaded one; nullptr if there is none

    float Progress() const { return _progress; }  // 0.9: everything is read; 1: the scene is ready
    const Task<Scene*>& Done() const { return *_done; }

    explicit SceneLoading(std::string name) : _name(std::move(name)) {}

private:
    Task<Scene*> Load(SceneMode mode, IObjectResolver* resolver);

    std::string _name;
    float _progress = 0;
    std::optional<Task<Scene*>> _done;
};

}  // namespace engine
