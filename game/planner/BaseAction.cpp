/*
 * Copies what an action needs out of its configuration, releases it again on disposal, and handles
 * entering a plan, running and the text for logs. SetConfig must come before the planner's
 * queries, which dereference the states stored here.
 */
#include "game/planner/BaseAction.h"

#include "engine/base/Format.h"

namespace game {

void AbstractAction::SetConfig(const IActionConfig& config) {
    _name = config.Name();
    _configType = typeid(config);
    _baseCost = config.Cost();
    _settings = config.Settings();
    // Only the settings may be null. Preconditions and effects are dereferenced below, so a
    // configuration must supply both.
    if (_settings == nullptr) _settings = WorldState::Instantiate();
    _preconditions = config.Preconditions();
    _effects = config.Effects();
    // The people have thousands of these, with three facts at most.
    for (const PooledState* kept : {&_settings, &_preconditions, &_effects}) (*kept)->ShrinkToFit();
}

void AbstractAction::Dispose() {
    // Called first, so that a derived action can still read its states while it cleans up.
    OnDispose();
    _settings = nullptr;
    _preconditions = nullptr;
    _effects = nullptr;
}

void AbstractAction::EnterPlan(IAgent* agent, const WorldState&, AgentRuntimeDataProvider* dataProvider) {
    Agent = agent;
    DataProvider = dataProvider;
}

ActionProgressState AbstractAction::Run() {
    // OnRun is still called after the request, so the action itself decides which progress to
    // report.
    if (!CanRun()) RequestInterruption();
    return OnRun();
}

std::string AbstractAction::ToString(const ActionStackData& data) const {
    std::string text = "GOAP_Action('" + _name + "')";
    if (data.settings == nullptr || data.settings->Count() == 0) return text;
    text += " - ";
    for (const WorldState::Entry& entry : *data.settings) {
        text += Format("{0}='{1}' ; ", WorldKey::Text, entry.Value.ToString());
    }
    return text;
}

}  // namespace game
