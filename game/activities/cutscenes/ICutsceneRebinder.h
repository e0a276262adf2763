#pragma once
namespace engine {
class IObjectResolver;
class TimelinePlayer;
}  // namespace engine

namespace game {
using namespace engine;

/// Puts something from the world into a timeline, in place of its placeholder there.
class ICutsceneRebinder {
public:
    virtual ~ICutsceneRebinder() = default;
    virtual void Prepare(IObjectResolver& container) = 0;
    virtual void Complete() = 0;  // undoes the changes made by Rebind
    virtual void Rebind(TimelinePlayer& director) = 0;
    /// In place of all that, when the mission goes on after this scene, which isn't shown again.
    virtual void Resume(IObjectResolver& /*container*/) const {}
};

}  // namespace game
