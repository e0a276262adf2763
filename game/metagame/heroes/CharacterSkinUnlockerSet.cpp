/*
 * Turns the configured skin unlockers into objects backed by saved records. Refresh must come
 * first, as it creates the records that the other methods look up. Unlockers then builds a new
 * object for each config, and FindUnlocker and ConsumeMetric work on that list. The objects are
 * short-lived, but they share the records, so progress made through them is kept.
 */
#include "game/metagame/heroes/CharacterSkinUnlockerSet.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/heroes/CharacterSkinUnlockerConfig.h"
#include "game/metagame/heroes/CharacterSkinUnlockers.h"
#include "game/metagame/heroes/ICharacterSkinConfiguration.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

namespace {

// Gives nullptr if there is no record for the skin; Get is the variant that throws instead.
template <class State>
std::shared_ptr<State> Find(const std::vector<std::shared_ptr<State>>& states, CharacterSkinId characterSkinId) {
    auto found = std::find_if(states.begin(), states.end(),
                              [&](const auto& state) { return state->CharacterSkinId == characterSkinId; });
    return found == states.end() ? nullptr : *found;
}
// Throws when the record is missing, which is what happens if a config was added and Refresh
// hasn't run since.
template <class State>
std::shared_ptr<State> Get(const std::vector<std::shared_ptr<State>>& states, CharacterSkinId characterSkinId) {
    std::shared_ptr<State> state = Find(states, characterSkinId);
    if (state != nullptr) return state;
    throw InvalidOperationError(Format("The unlocker of skin {0} has no record", characterSkinId.Text()));
}
// Leaves an existing record untouched, so calling Refresh again doesn't reset progress.
template <class State> void AddMissing(std::vector<std::shared_ptr<State>>& states, CharacterSkinId characterSkinId) {
    if (Find(states, characterSkinId) != nullptr) return;
    states.push_back(std::make_shared<State>());
    states.back()->CharacterSkinId = characterSkinId;
}

}  // namespace

CharacterSkinUnlockerSet::CharacterSkinUnlockerSet(std::shared_ptr<CharacterSkinUnlockerSetState> state,
                                                   ICharacterSkinGoalFactory* characterSkinGoalFactory,
                                                   ICharacterSkinConfiguration* characterSkinConfiguration)
    : _state(AssertUtils::NotNull(state, "state")),
      _characterSkinGoalFactory(AssertUtils::NotNull(characterSkinGoalFactory, "characterSkinGoalFactory")),
      _characterSkinConfiguration(AssertUtils::NotNull(characterSkinConfiguration, "characterSkinConfiguration")) {}

// Only adds records. Those whose config has gone are kept, and a second call with the same
// configuration changes nothing. Configs of the empty type get no record, since their unlocker has
// no progress to store.
void CharacterSkinUnlockerSet::Refresh() {
    for (const auto& config : _characterSkinConfiguration.GetAllSkinUnlockers()) {
        if (dynamic_cast<const CharacterSkinGoalUnlockerConfig*>(config.get())) {
            AddMissing(_state->GoalUnlockers, config->CharacterSkinId());
        } else if (dynamic_cast<const CharacterSkinProgressionRewardUnlockerConfig*>(config.get())) {
            AddMissing(_state->ProgressionRewardUnlockers, config->CharacterSkinId());
        }
    }
}

// One missing record or unsupported config type makes the whole call throw, so no partial list is
// returned.
std::vector<std::shared_ptr<ICharacterSkinUnlocker>> CharacterSkinUnlockerSet::Unlockers() const {
    std::vector<std::shared_ptr<ICharacterSkinUnlocker>> unlockers;
    for (const auto& config : _characterSkinConfiguration.GetAllSkinUnlockers()) {
        unlockers.push_back(CreateSkinUnlocker(*config));
    }
    return unlockers;
}

// Builds the unlockers of all skins before searching, so it can also throw because of a skin other
// than the one asked for.
std::shared_ptr<ICharacterSkinUnlocker> CharacterSkinUnlockerSet::FindUnlocker(CharacterSkinId characterSkinId) const {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    for (const auto& unlocker : Unlockers()) {
        if (unlocker->CharacterSkinId() == characterSkinId) return unlocker;
    }
    return nullptr;
}

// Offers the metric to each unlocker that can take one and doesn't stop at the first success. If
// two goals count the same metric, both advance and the result is a single true.
bool CharacterSkinUnlockerSet::ConsumeMetric(const IGameMetric& metric) {
    bool isConsumed = false;
    for (const auto& unlocker : Unlockers()) {
        // Not all unlockers take metrics: the empty one doesn't implement the interface, so the
        // cast gives nullptr and it is skipped.
        auto* consumer = dynamic_cast<IConsumeGameMetricUnlocker*>(unlocker.get());
        if (consumer != nullptr && consumer->ConsumeMetric(metric)) isConsumed = true;
    }
    return isConsumed;
}

// Chooses the unlocker by the config's dynamic type. The config classes tested are final and
// unrelated to each other, so at most one branch matches. A new config type needs a branch here,
// and one in Refresh as well if it keeps a record.
std::shared_ptr<ICharacterSkinUnlocker> CharacterSkinUnlockerSet::CreateSkinUnlocker(
    const ICharacterSkinUnlockerConfig& config) const {
    if (auto* goal = dynamic_cast<const CharacterSkinGoalUnlockerConfig*>(&config)) {
        return std::make_shared<CharacterSkinGoalUnlocker>(Get(_state->GoalUnlockers, config.CharacterSkinId()),
                                                           goal->GoalIconId, goal->GoalLocalizedDescriptionKey,
                                                           &_characterSkinGoalFactory);
    }
    if (auto* reward = dynamic_cast<const CharacterSkinProgressionRewardUnlockerConfig*>(&config)) {
        return std::make_shared<CharacterSkinProgressionRewardUnlocker>(
            Get(_state->ProgressionRewardUnlockers, config.CharacterSkinId()), reward->NameIconId,
            reward->LocalizedNameKey, reward->LocalizedDescriptionKey);
    }
    if (dynamic_cast<const CharacterSkinEmptyUnlockerConfig*>(&config)) {
        return std::make_shared<CharacterSkinEmptyUnlocker>(config.CharacterSkinId());
    }
    // As the config type is polymorphic, typeid names the actual class and not the interface.
    // Refresh passes over such a type silently, so it shows up here first.
    throw NotImplementedError("The character skin unlocker configuration of type " + ShortNameOf(typeid(config)) +
                              " is not supported.");
}

}  // namespace game
