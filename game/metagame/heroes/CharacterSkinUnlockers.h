/*
 * Declares the objects that say whether a skin is unlocked. The common base stores the skin id,
 * and each derived class decides CanUnlock in its own way: at once, by a goal or by a collected
 * reward. Those that progress through play also implement IConsumeGameMetricUnlocker, which
 * CharacterSkinUnlockerSet looks for with a dynamic cast.
 */
#pragma once
#include <memory>

#include "game/common/Ids.h"

namespace game {

class ICharacterSkinGoalFactory;
class IGameMetric;
class IGoal;
struct CharacterSkinGoalUnlockerState;
struct CharacterSkinProgressionRewardUnlockerState;

/// Says whether a skin was unlocked by something other than its price.
class ICharacterSkinUnlocker {
public:
    virtual ~ICharacterSkinUnlocker() = default;
    virtual game::CharacterSkinId CharacterSkinId() const = 0;
    virtual bool CanUnlock() const = 0;
};
// Kept apart from ICharacterSkinUnlocker so that an unlocker without progress need not implement
// it.
class IConsumeGameMetricUnlocker {
public:
    virtual ~IConsumeGameMetricUnlocker() = default;
    virtual bool ConsumeMetric(const IGameMetric& metric) = 0;  // true if it counted
};

class CharacterSkinUnlocker : public ICharacterSkinUnlocker {
public:
    // Final, so the id given to the constructor is what all derived unlockers report.
    game::CharacterSkinId CharacterSkinId() const final { return _characterSkinId; }

protected:
    explicit CharacterSkinUnlocker(game::CharacterSkinId characterSkinId);

private:
    game::CharacterSkinId _characterSkinId;
};

// For skins without an unlock condition: there is no record behind it and no metric affects it.
class CharacterSkinEmptyUnlocker final : public CharacterSkinUnlocker {
public:
    explicit CharacterSkinEmptyUnlocker(game::CharacterSkinId characterSkinId)
        : CharacterSkinUnlocker(characterSkinId) {}
    bool CanUnlock() const override { return true; }
};

class CharacterSkinGoalUnlocker final : public CharacterSkinUnlocker, public IConsumeGameMetricUnlocker {
public:
    CharacterSkinGoalUnlocker(const std::shared_ptr<CharacterSkinGoalUnlockerState>& state, SpriteAssetId goalIconId,
                              LocalizationId goalLocalizedDescriptionKey,
                              ICharacterSkinGoalFactory* characterSkinGoalFactory);
    // The reference is valid while the goal has an owner. CharacterSkinUnlockerSet makes new
    // unlockers for each query, so keep the unlocker for as long as its goal is in use.
    IGoal& Goal() const { return *_goal; }
    SpriteAssetId GoalIconId() const { return _goalIconId; }
    LocalizationId GoalLocalizedDescriptionKey() const { return _goalLocalizedDescriptionKey; }
    bool CanUnlock() const override;
    bool ConsumeMetric(const IGameMetric& metric) override;

private:
    // Created in the constructor from the record's Goal field.
    std::shared_ptr<IGoal> _goal;
    SpriteAssetId _goalIconId;
    LocalizationId _goalLocalizedDescriptionKey;
};

/// Unlocked when the player collects the skin from a progression.
class CharacterSkinProgressionRewardUnlocker final : public CharacterSkinUnlocker, public IConsumeGameMetricUnlocker {
public:
    CharacterSkinProgressionRewardUnlocker(std::shared_ptr<CharacterSkinProgressionRewardUnlockerState> state,
                                           SpriteAssetId nameIconId, LocalizationId localizedNameKey,
                                           LocalizationId localizedDescriptionKey);
    SpriteAssetId NameIconId() const { return _nameIconId; }
    LocalizationId LocalizedNameKey() const { return _localizedNameKey; }
    LocalizationId LocalizedDescriptionKey() const { return _localizedDescriptionKey; }
    bool CanUnlock() const override;
    bool ConsumeMetric(const IGameMetric& metric) override;
    // Sets the flag directly, without a metric. There is no counterpart here that clears it.
    void SetUnlocked();

private:
    // Shared with the state of the set that created this unlocker, so setting the flag changes
    // that state. Saving it is left to the caller.
    std::shared_ptr<CharacterSkinProgressionRewardUnlockerState> _state;
    SpriteAssetId _nameIconId;
    LocalizationId _localizedNameKey;
    LocalizationId _localizedDescriptionKey;
};

}  // namespace game
