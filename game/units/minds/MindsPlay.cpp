// Lets play scripts ask how long people of a preset had no plan during a fight, and what else they did.
#include <algorithm>
#include <cmath>
#include <optional>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Script.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/minds/UnitAgent.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

/// Covers people of one preset while they have an enemy and are able to act.
struct MindRecord {
    float Seconds = 0;
    float Idle = 0;                       // s without a plan
    float LongestIdle = 0;                // s
    OrderedMap<std::string, float> Step;  // s, by the name of the action
};
OrderedMap<std::string, MindRecord> s_records;   // by preset
OrderedMap<const NpcController*, float> s_idle;  // s since the last plan
const ResetHook s_reset{[] { s_records.Clear(), s_idle.Clear(); }};

void Watch(const NpcController& npc, float duration) {
    const IUnit& unit = *npc.Unit();
    UnitAgent* agent = npc.GetAgent();
    if (agent == nullptr || unit.Stats()->Preset() == nullptr || unit.State()->IsDead()) return;
    MindRecord* record = s_records.Find(unit.Stats()->Preset()->id);
    if (record == nullptr) return;
    const WorldState& known = agent->Memory().GetWorldState();
    float& idle = s_idle[&npc];
    const bool isAble =
        !known.Is(WorldStateUtility::HasActiveReaction, true) && unit.State()->CurrentVehicle() == nullptr;
    if (!isAble || !known.Is(WorldStateUtility::HasEnemy, true)) {
        idle = 0;
        return;
    }
    record->Seconds += duration;
    if (agent->CurrentGoal() == nullptr) {
        record->Idle += duration;
        record->LongestIdle = std::max(record->LongestIdle, idle += duration);
        return;
    }
    idle = 0;
    const auto step = static_cast<std::size_t>(std::max(agent->RunningActionId(), 0));
    if (step < agent->RunningPlan().size()) record->Step[agent->RunningPlan()[step]->Action->Name()] += duration;
}

const FrameHook s_watch{
    FramePhase::BeforeLayout, [] {
        if (s_records.Count() == 0) return;
        for (const NpcController* npc : Query::Game().Resolve<INpcProvider>()->ActiveNPC().Items()) {
            Watch(*npc, Clock::Delta());
        }
    }};

Task<> WatchMinds(ScriptArguments arguments) {
    for (std::size_t i = 0; i < arguments.Count(); ++i) s_records[arguments.Text(i)] = {};
    co_return;
}
const ScriptStep s_watchMinds{"watchMinds", "PRESET…", "starts counting for the query minds", &WatchMinds};

/// print "minds Gunman": shares of the time in percent.
struct MindsAnswer {
    DESCRIBED(MindsAnswer)
    long seconds = 0;                     // during which any of them was able to fight
    long withoutPlan = 0;                 // % of these seconds
    bool often = false;                   // more than 10 %
    float longest = 0;                    // s without a plan
    OrderedMap<std::string, long> steps;  // % of the seconds, by action
};
DESCRIBE(MindsAnswer, seconds, withoutPlan, often, longest, steps)

std::optional<MindsAnswer> DescribeMinds(IObjectResolver&, std::string_view preset) {
    const MindRecord* record = s_records.Find(std::string(preset));
    if (record == nullptr || record->Seconds <= 0) return {};
    const auto share = [record](float seconds) { return std::lround(seconds / record->Seconds * 100); };
    MindsAnswer answer{.seconds = std::lround(record->Seconds),
                       .withoutPlan = share(record->Idle),
                       .often = record->Idle > record->Seconds * 0.1f,
                       .longest = record->LongestIdle};
    for (const auto& [step, seconds] : record->Step.Items()) answer.steps[step] = share(seconds);
    return answer;
}
const Query s_minds{"minds", "how long people with that preset had no plan in a fight, and what else they did",
                    &DescribeMinds};

}  // namespace
}  // namespace game
