#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct ChallengeCutsceneScreenModel;

/// Text shown line by line during a cutscene.
class SceneWords : public Component {
public:
    struct Line {
        float Start = 0, End = 0;  // s
        LocalizationId Text;
        DESCRIBED(Line)
    };
    std::vector<Line> Lines;  // in chronological order

    /// Starts now, and runs for as long as this object exists.
    void Tell(ChallengeCutsceneScreenModel& screen);

private:
    Routine TellLines(ChallengeCutsceneScreenModel* screen) const;
    DESCRIBED(SceneWords)
};

}  // namespace game
