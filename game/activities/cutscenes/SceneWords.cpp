#include "game/activities/cutscenes/SceneWords.h"

#include <string>

#include "engine/loop/Waits.h"
#include "game/ui/screens/flow/FlowViewModels.h"

namespace game {

DESCRIBE(SceneWords::Line, Start, End, Text)
DESCRIBE(SceneWords, Lines)

void SceneWords::Tell(ChallengeCutsceneScreenModel& screen) { TellLines(&screen).Start(*this); }

Routine SceneWords::TellLines(ChallengeCutsceneScreenModel* screen) const {
    float now = 0;
    for (const Line& line : Lines) {
        co_await RealSeconds{line.Start - now};
        screen->SetupDescription.Execute(std::string(line.Text.Text()));
        co_await RealSeconds{line.End - line.Start};
        screen->SetupDescription.Execute("");
        now = line.End;
    }
}

}  // namespace game
