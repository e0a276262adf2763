#pragma once
namespace engine {
class IObjectResolver;
class TimelinePlayer;
}  // namespace engine

namespace game {
using namespace engine;

/// Puts an object of the running game into a timeline, in place of its placeholder.
class ICutsceneRebinder {
public:
    virtual ~ICutsceneRebinder() = default;
    virtual void Prepare(IObjectResolver& container) = 0;
    virtual void Complete() = 0;  // restores what Rebind has changed
    virtual void Rebind(TimelinePlayer& director) = 0;
};

}  // namespace game
