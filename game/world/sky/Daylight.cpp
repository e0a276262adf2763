// Makes the city's sky and light follow its clock.
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Task.h"
#include "engine/program/Script.h"
#include "engine/render/Environment.h"
#include "game/common/time/AbstractGameTimeListener.h"
#include "game/world/sky/DayNightCycleUtility.h"

namespace game {
namespace {

IDayNightCycle* s_clock = nullptr;

class Daylight : public AbstractGameTimeListener {
protected:
    void UpdateTime(float normalizedTime) override { Environment::SetHour(normalizedTime * 24); }

private:
    DESCRIBED(Daylight)
};
DESCRIBE(Daylight)

std::string DescribeTime(IObjectResolver& game, std::string_view) {
    const std::vector<IDayNightCycle*> clocks = game.ResolveAll<IDayNightCycle>();
    s_clock = clocks.empty() ? nullptr : clocks[0];
    return clocks.empty() ? "null" : JsonText(DayNightCycleUtility::ToString(s_clock->NormalizedTime().Value()));
}
const Query s_time{"time", "the time of day, in hours", &DescribeTime};

Task<> SetTime(ScriptArguments arguments) {
    Query::Ask("time");  // finds the game's clock
    if (s_clock == nullptr) throw InvalidOperationError("The city's clock isn't running yet");
    s_clock->SetNormalizedTime(arguments.Number(0) / 24);
    co_return;
}
const ScriptStep s_setTime{"time", "0-24", "sets the time of day, in hours", &SetTime};

}  // namespace
}  // namespace game
