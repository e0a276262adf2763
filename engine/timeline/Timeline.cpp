#include "engine/timeline/Timeline.h"

#include <algorithm>

namespace engine {

DESCRIBE(TimelineTrack, Name)
DESCRIBE(Timeline, Length, Tracks)

void Timeline::AfterLoad() {
    if (Length > 0) return;
    for (const auto& track : Tracks) Length = std::max(Length, track->Length());
}

}  // namespace engine
