#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct SkillState {
    SkillId Id;
    int Level = 0;

    DESCRIBED(SkillState)
};
struct SkillOwnerState {
    std::vector<std::shared_ptr<SkillState>> Skills;

    DESCRIBED(SkillOwnerState)
};

struct GadgetState : SkillOwnerState {
    GadgetId Id;

    DESCRIBED(GadgetState)
};
struct GadgetSetState {
    std::vector<GadgetId> EquippedGadgets;
    std::vector<std::shared_ptr<GadgetState>> Gadgets;

    DESCRIBED(GadgetSetState)
};

struct CharacterSkinState {
    CharacterSkinId Id;

    DESCRIBED(CharacterSkinState)
};
struct CharacterSkinSetState {
    CharacterSkinId SelectedSkin;
    std::vector<std::shared_ptr<CharacterSkinState>> Skins;

    DESCRIBED(CharacterSkinSetState)
};

struct CharacterState : SkillOwnerState {
    CharacterId Id;
    int Level = 0;  // 0: not obtained yet
    GadgetSetState GadgetSet;
    CharacterSkinSetState SkinSet;
    std::vector<std::shared_ptr<SkillState>> TemporarySkills;

    DESCRIBED(CharacterState)
};
struct CharacterHealthState {
    CharacterId Id;
    float HealthNormalized = 0;  // 0 to 1

    DESCRIBED(CharacterHealthState)
};
/// The characters as saved. Each one is in exactly one of the two lists.
struct CharacterSetState {
    CharacterId SelectedCharacter;
    CharacterId PreviousSelectedCharacter;
    std::vector<std::shared_ptr<CharacterHealthState>> CharacterHealthSet;
    std::vector<std::shared_ptr<CharacterState>> Characters;
    std::vector<std::shared_ptr<CharacterState>> TemporaryCharacters;

    DESCRIBED(CharacterSetState)
};

struct HeroSquadMemberState {
    game::CharacterId CharacterId;

    DESCRIBED(HeroSquadMemberState)
};
struct HeroSquadState {
    std::vector<std::shared_ptr<HeroSquadMemberState>> Members;

    DESCRIBED(HeroSquadState)
};

// ---- never saved

struct CharacterUnlockSequenceItemState {
    game::CharacterId CharacterId;
    int CampaignLevelRequired = 0;
    int CharacterPartsRequired = 0;
    int CharacterPartsLevelReward = 0;
    double BoostPercent = 0;
};
struct CharacterUnlockSequenceState {
    std::string Id;
    std::vector<CharacterUnlockSequenceItemState> Sequence;
};
struct CharacterUnlockState {
    CharacterUnlockSequenceState UnlockSequence;
};
struct CharacterUnlockTimerState {
    game::CharacterId CharacterId;
    DateTime AdRefreshTime;
};
struct TimerSetState {
    std::vector<std::shared_ptr<CharacterUnlockTimerState>> CharacterUnlockTimers;
};

struct GoalState {
    int Current = 0;
};
struct CharacterSkinGoalUnlockerState {
    game::CharacterSkinId CharacterSkinId;
    GoalState Goal;
};
struct CharacterSkinProgressionRewardUnlockerState {
    game::CharacterSkinId CharacterSkinId;
    bool CanUnlock = false;
};
struct CharacterSkinUnlockerSetState {
    std::vector<std::shared_ptr<CharacterSkinGoalUnlockerState>> GoalUnlockers;
    std::vector<std::shared_ptr<CharacterSkinProgressionRewardUnlockerState>> ProgressionRewardUnlockers;
};

}  // namespace game
