#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Owned.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Type.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/metagame/core/Resources.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/common/CommonViewModels.h"
#include "game/units/UnitPreset.h"

namespace game {
using namespace engine;

class DistrictProgressionSkillRewardView;

enum class DistrictProgressionRewardViewType { Cash, Character, Skill, Skin };
DESCRIBE_ENUM(DistrictProgressionRewardViewType, Cash, Character, Skill, Skin)
struct SkillComboViewModel : ComponentViewModelBase {
    bool IsPassive = false;
    bool IsTap = false;
    Sprite Icon;
    int Count = 0;
    bool UseCounter = false;
};
struct DistrictProgressionCollectRewardViewModel : PopupViewModelBase {
    ReactiveProperty<DistrictProgressionRewardViewType> Type;
    ReactiveProperty<std::string> Id;
    ReactiveProperty<Sprite> TitleImage;
    ReactiveProperty<std::string> TitleText;  // a term
    ReactiveProperty<std::string> CashAmount;
    ReactiveProperty<Sprite> IconImage;
    ReactiveProperty<Sprite> VideoPreview;
    ReactiveProperty<engine::VideoClip> VideoClip;
    ReactiveCollection<engine::VideoClip> HeroVideoClips;
    ReactiveProperty<std::vector<std::shared_ptr<SkillComboViewModel>>> ComboViewModels;
    ReactiveProperty<Sprite> SkillSprite;
    ReactiveProperty<std::string> SkillDescription;  // a term
    ReactiveProperty<Sprite> SkinImage;
    ReactiveProperty<bool> IsNextRewardAds;
    std::shared_ptr<ProcessingButtonViewModel> WatchAdButton = MakeShared<ProcessingButtonViewModel>();
    ActionCommand Equip;
    NotifyCommand<DistrictProgressionCollectRewardViewModel*> TryGet;
    ActionCommand Close;
};
struct DistrictProgressionLevelUpViewModel : ScreenViewModelBase {
    ReactiveProperty<std::string> LevelText;
    ReactiveProperty<std::string> TitleText;  // a term
    ReactiveProperty<std::string> CashAmount;
    ReactiveProperty<Sprite> IconImage;
    ReactiveProperty<Sprite> VideoPreview;
    ReactiveProperty<engine::VideoClip> VideoClip;
    ReactiveProperty<DistrictProgressionRewardViewType> Type;
    ReactiveCollection<engine::VideoClip> HeroVideoClips;
    ReactiveCollection<DistrictProgressionSkillRewardView*> SkillSlots;  // filled by the view
    ReactiveProperty<Sprite> SkinImage;
    ActionCommand Close;
};
struct UnlockFeatureScreenViewModel : ScreenViewModelBase {
    ReactiveProperty<Sprite> BodyIcon;
    ReactiveProperty<std::string> LocalizedHeaderTextKey;
    ReactiveProperty<std::string> LocalizedBodyTextKey;
    ReactiveProperty<std::string> LocalizedBottomTextKey;
    ActionCommand Close;
};
struct ProgressionExperienceNotificationViewModel : PopupViewModelBase {
    ActionCommand ShowProgressionAnimation;
    NotifyCommand<int> ShowLevelUpAnimation;  // the next level
    ActionCommand HideProgressionAnimation;
    ActionCommand ShowProgressionAnimationCompleted;
    ActionCommand ShowLevelUpAnimationCompleted;
    ActionCommand ChangeProgressionLevel;
    ActionCommand HideProgressionAnimationCompleted;
    ReactiveProperty<std::string> PlaceId;  // a term: where it was earned, as each place has its own levels
    ReactiveProperty<int> TotalExperienceGained;
    ReactiveProperty<int> CurrentLevelExperience;        // before
    ReactiveProperty<int> CurrentLevelExperienceGained;  // after
    ReactiveProperty<int> ExperienceForNextLevel;
    ReactiveProperty<int> CurrentLevel;
};

struct ProgressionProgressBarViewModel : ComponentViewModelBase {
    ReactiveProperty<std::string> PlaceId;              // a term: the place with these levels; may be empty
    NotifyCommand<int, int, int, bool> SetProgression;  // level, experience, experience needed, whether it is the last
};

}  // namespace game
