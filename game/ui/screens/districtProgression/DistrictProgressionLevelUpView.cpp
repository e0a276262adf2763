#include <algorithm>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/LocalizeExtensions.h"
#include "game/ui/screens/districtProgression/DistrictProgressionSkillRewardView.h"
#include "game/ui/screens/districtProgression/DistrictProgressionViewModels.h"
#include "game/ui/screens/districtProgression/RewardVideo.h"

namespace game {
namespace {

using RewardType = DistrictProgressionRewardViewType;

/// A new level in a district, and its rewards. Skills are shown one after another.
class DistrictProgressionLevelUpView : public ScreenViewBase<DistrictProgressionLevelUpViewModel> {
protected:
    void Bindings(Binder& bind, DistrictProgressionLevelUpViewModel& model) override {
        bind(model.LevelText, {levelText, [this](const std::string& text) { levelText->SetText(text); }});
        bind(model.TitleText, {title, [this](const std::string& term) { title->SetTerm(term); }});
        bind(model.CashAmount, {this, [this](const std::string& amount) {
                                    if (amount.empty()) return;
                                    LocalizeExtensions::SetTermWithParams(*title, cashTitle, amount);
                                }});
        bind(model.IconImage, {this, [this](const Sprite& sprite) {
                                   if (!sprite.IsMissing()) iconImage->SetSprite(sprite);
                               }});
        bind(model.VideoPreview, {video, &RewardVideo::SetPreview});
        bind(model.VideoClip, {video, &RewardVideo::Show});
        bind(model.Type, {this, &DistrictProgressionLevelUpView::SetType});
        bind(model.SkinImage, {this, [this](const Sprite& sprite) { ShowSkinPicture(*skinImage, sprite); }});
    }
    void OnBind() override {
        for (DistrictProgressionSkillRewardView* slot : Slots()) {
            slot->OnClickAction = {this, &DistrictProgressionLevelUpView::OnSlotClicked};
            ViewModel()->SkillSlots.Add(slot);
        }
        const auto onClaim = [this] {
            ViewModel()->Close.Execute();
            video->StopShowingAll();
        };
        _binder.Keep(claimButton->OnClick().Subscribe({this, onClaim}));
    }
    void OnUnbind() override {
        for (DistrictProgressionSkillRewardView* slot : Slots()) {
            slot->OnClickAction = nullptr;
            ViewModel()->SkillSlots.Remove(slot);
        }
    }
    /// Skills may have been chosen before the screen was shown.
    void OnEnabled() override {
        if (ViewModel() == nullptr) return;
        GlobalAudioPlayer::PlaySFX("LevelUp");
        if (ViewModel()->Type.Value() == RewardType::Skill) StartSkills(_selectedSlot);
    }

private:
    std::vector<DistrictProgressionSkillRewardView*> Slots() const {
        return skillObjects->Object().GetAllInChildren<DistrictProgressionSkillRewardView>(true);
    }

    void SetType(const RewardType& type) {
        StopRoutines();
        video->StopShowingAll();
        for (Transform* part : {cashObjects, characterObjects, skillObjects, skinObjects}) {
            part->Object().SetActive(false);
        }
        const bool hasIcon = type == RewardType::Cash || type == RewardType::Skill;
        background->Object().SetActive(hasIcon);
        iconImage->Object().SetActive(hasIcon);
        video->Object().SetActive(type == RewardType::Character || type == RewardType::Skill);
        switch (type) {
            case RewardType::Cash:
                iconImage->SetSprite(cashSprite);
                cashObjects->Object().SetActive(true);
                return title->SetTerm(cashTitle);
            case RewardType::Character:
                characterObjects->Object().SetActive(true);
                return video->ShowAll(ViewModel()->HeroVideoClips.Items());
            case RewardType::Skill:
                iconImage->SetSprite(skillSprite);
                skillObjects->Object().SetActive(true);
                return StartSkills(0);
            case RewardType::Skin:
                return skinObjects->Object().SetActive(true);
        }
        throw ArgumentOutOfRangeError("value");
    }

    void StartSkills(int selected) {
        _selectedSlot = selected;
        if (!Object().IsActiveInHierarchy()) return;
        StopRoutines();
        StartRoutine(ShowSkills());
    }
    Routine ShowSkills() {
        const std::vector<DistrictProgressionSkillRewardView*> slots = Slots();
        const int count = static_cast<int>(slots.size());
        while (count > 0) {
            for (int i = 0; i < count; ++i) slots[static_cast<std::size_t>(i)]->SetActive(i == _selectedSlot);
            if (_selectedSlot >= 0) {
                const DistrictProgressionSkillRewardView& slot = *slots[static_cast<std::size_t>(_selectedSlot)];
                ViewModel()->VideoClip.SetValue(slot.VideoClip);
                ViewModel()->TitleText.SetValue(slot.TitleKey);
            }
            co_await RealSeconds{slotChangePeriod};
            _selectedSlot = (_selectedSlot + 1) % count;
        }
    }
    void OnSlotClicked(DistrictProgressionSkillRewardView* clicked) {
        const auto slots = Slots();
        const auto found = std::ranges::find(slots, clicked);
        StartSkills(found == slots.end() ? -1 : static_cast<int>(found - slots.begin()));
    }

    Button* claimButton = nullptr;
    Transform* background = nullptr;
    Image* iconImage = nullptr;
    Text* levelText = nullptr;
    LocalizedLabel* title = nullptr;
    RewardVideo* video = nullptr;
    std::string cashTitle;
    Sprite cashSprite, skillSprite;
    float slotChangePeriod = 3;  // s
    Transform* cashObjects = nullptr;
    Transform* characterObjects = nullptr;
    Transform* skillObjects = nullptr;  // contains the slots
    Transform* skinObjects = nullptr;
    Image* skinImage = nullptr;
    int _selectedSlot = 0;
    DESCRIBED(DistrictProgressionLevelUpView)
};
DESCRIBE(DistrictProgressionLevelUpView, claimButton, background, iconImage, levelText, title, video, cashTitle,
         cashSprite, skillSprite, slotChangePeriod, cashObjects, characterObjects, skillObjects, skinObjects, skinImage)
const ViewRegistration<DistrictProgressionLevelUpView> s_view{"DistrictProgressionLevelUpView"};

}  // namespace
}  // namespace game
