// Sends the hero to talk to a person in the yard.
#include <algorithm>
#include <array>
#include <string>

#include "engine/base/Errors.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "game/activities/conversations/DialogueActions.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/UnitStorage.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

/// Hides the controls during the conversation, and turns the two towards each other.
Task<> TalkTo(Ref<IUnit> partner, std::string conversation) {
    constexpr float Distance = 1.6f;  // m
    constexpr float Turning = 0.4f;   // s
    SetActiveUi hide, show;
    show.ActivateUI = true;
    TeleportPlayerToTargetAction come;
    come.distanceToObject = Distance;
    TurnInfluencerToTargetAction turnHero;
    TurnToInfluencerAction turnPartner;
    turnHero.duration = turnPartner.duration = Turning;
    ShowConversationAction talk;
    talk.BaseConversationId = ConversationId(conversation);
    const std::array<DialogueAction*, 6> actions{&hide, &come, &turnHero, &turnPartner, &talk, &show};
    for (DialogueAction* action : actions) {
        action->OnInitialize(Query::Game());
        action->InitializeUnit(partner.Get());
    }
    for (DialogueAction* action : actions) co_await action->InvokeAsync({});
}

Task<> Talk(ScriptArguments arguments) {
    const auto people = UnitStorage::All();
    const auto found = std::ranges::find_if(people, [&](const IUnit* unit) {
        return unit->IsActive() && !unit->IsPlayer() && unit->Stats()->Preset()->id == arguments.Text(0);
    });
    if (found == people.end()) throw InvalidOperationError("There is no " + arguments.Text(0) + " here");
    TalkTo(*found, arguments.Text(1)).Forget();
    co_return;
}
const ScriptStep s_talk{"yardTalk", "PRESET CONVERSATION", "the hero comes to a person and talks to him", &Talk};

}  // namespace
}  // namespace game
