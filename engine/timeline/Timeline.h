#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/timeline/TimelineTarget.h"

namespace engine {

class Transform;

/// One thing of a timeline over time. It names nobody: a player binds an object to it.
class TimelineTrack {
public:
    std::string Name;

    virtual ~TimelineTrack() = default;
    virtual float Length() const = 0;  // s
    /// What of an object that the scene names is bound to it: the object itself, but for those that need a component.
    virtual TimelineTarget Choose(SceneObject& object) const { return &object; }
    /// Shows the moment, in seconds. Places are seen from `origin`, the player's own.
    virtual void Show(SceneObject& object, const Transform& origin, float time) const = 0;

    DESCRIBED(TimelineTrack)
};

/// A cutscene's course: an asset in content/timelines/. See TimelineTracks.h for the kinds of tracks.
struct Timeline {
    float Length = 0;  // s; 0: until the last track has ended
    std::vector<std::unique_ptr<TimelineTrack>> Tracks;

    void AfterLoad();
    DESCRIBED(Timeline)
};

}  // namespace engine
