#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct ChallengeCutsceneScreenModel;

/// Subtitles that are shown line by line while a cutscene plays.
class SceneWords : public Component {
public:
    struct Line {
        float Start = 0, End = 0;  // s
        LocalizationId Text;
        DESCRIBED(Line)
    };
    std::vector<Line> Lines;  // ordered by time

    /// Starts with the first line, and goes on while this object exists.
    void Tell(ChallengeCutsceneScreenModel& screen);

private:
    Routine TellLines(ChallengeCutsceneScreenModel* screen) const;
    DESCRIBED(SceneWords)
};

}  // namespace game
