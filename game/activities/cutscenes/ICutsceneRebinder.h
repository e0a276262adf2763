#pragma once
namespace engine {
class IObjectResolver;
class TimelinePlayer;
}  // namespace engine

namespace game {
using namespace engine;

/// Puts something that lives in the world into a timeline, in place of what stands for it there.
class ICutsceneRebinder {
public:
    virtual ~ICutsceneRebinder() = default;
    virtual void Prepare(IObjectResolver& container) = 0;
    virtual void Complete() = 0;  // puts back what Rebind has changed
    virtual void Rebind(TimelinePlayer& director) = 0;
};

}  // namespace game
