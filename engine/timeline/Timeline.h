#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/timeline/TimelineTarget.h"

namespace engine {

class Transform;

/// How one object changes during a timeline. It doesn't name the object: a player binds one to it.
class TimelineTrack {
public:
    std::string Name;

    virtual ~TimelineTrack() = default;
    virtual float Length() const = 0;  // s
    /// Chooses the target when the scene binds an object to it: the object itself, unless the track needs a component.
    virtual TimelineTarget Choose(SceneObject& object) const { return &object; }
    /// Shows the state at this time, in seconds. Places are relative to `origin`, the player's own.
    virtual void Show(SceneObject& object, const Transform& origin, float time) const = 0;

    DESCRIBED(TimelineTrack)
};

/// A cutscene: an asset in content/timelines/. See TimelineTracks.h for the kinds of tracks.
struct Timeline {
    float Length = 0;  // s; 0: until the last track has ended
    std::vector<std::unique_ptr<TimelineTrack>> Tracks;

    void AfterLoad();
    DESCRIBED(Timeline)
};

}  // namespace engine
