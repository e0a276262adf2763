#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct ChallengeCutsceneScreenModel;

/// What is told line by line while a cutscene plays.
class SceneWords : public Component {
public:
    struct Line {
        float Start = 0, End = 0;  // s
        LocalizationId Text;
        DESCRIBED(Line)
    };
    std::vector<Line> Lines;  // in the order of time

    /// From now on, and for as long as this is there.
    void Tell(ChallengeCutsceneScreenModel& screen);

private:
    Routine TellLines(ChallengeCutsceneScreenModel* screen) const;
    DESCRIBED(SceneWords)
};

}  // namespace game
