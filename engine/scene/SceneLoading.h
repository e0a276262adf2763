#pragma once
#include <string>
#include <vector>

#include "engine/loop/Task.h"
#include "engine/scene/Scene.h"

namespace engine {

class IObjectResolver;

enum class SceneMode : std::uint8_t {
    Single,  // takes the place of all others but what is kept
    Additive,
};

/// Brings content/scenes/NAME.json into the world, in the background of the frames.
class SceneLoading : public Lifetime {
public:
    /// Ends unfinished when its owner lets go of it. With a resolver every component's Construct gets its services
    /// before any hook runs.
    [[nodiscard]] static std::shared_ptr<SceneLoading> Start(std::string name, SceneMode mode,
                                                             IObjectResolver* resolver = nullptr);
    /// The scene takes the place of all others, without services; nobody needs to hold anything.
    static Task<> Show(std::string name);
    /// Ends all objects of the scene in the next update. Doing it twice is no error.
    static Task<> Unload(std::string name);
    static bool Exists(std::string_view name);  // as a file
    static Scene* Find(std::string_view name);  // a loaded one; nullptr when there is none

    float Progress() const { return _progress; }  // 0.9: all is read; 1: it is there
    const Task<Scene*>& Done() const { return *_done; }

    explicit SceneLoading(std::string name) : _name(std::move(name)) {}

private:
    Task<Scene*> Load(SceneMode mode, IObjectResolver* resolver);

    std::string _name;
    float _progress = 0;
    std::optional<Task<Scene*>> _done;
};

}  // namespace engine
