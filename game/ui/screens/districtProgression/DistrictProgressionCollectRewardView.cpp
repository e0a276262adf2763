#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CommonViews.h"
#include "game/ui/common/LocalizeExtensions.h"
#include "game/ui/screens/districtProgression/DistrictProgressionViewModels.h"
#include "game/ui/screens/districtProgression/RewardVideo.h"

namespace game {
namespace {

using RewardType = DistrictProgressionRewardViewType;

/// How a skill is triggered: by a number of taps, or by holding.
class SkillComboView : public ComponentViewBase<SkillComboViewModel> {
protected:
    void Bindings(Binder&, SkillComboViewModel&) override {}
    void OnBind() override {
        const SkillComboViewModel& model = *ViewModel();
        for (SceneObject* icon : _icons) icon->DestroyNow();
        _icons.clear();
        counterText->Object().SetActive(!model.IsPassive);
        label->SetTerm(model.IsPassive ? passiveTerm : model.IsTap ? tapTerm : holdTerm);
        if (model.IsPassive) return;
        counterText->SetText(model.UseCounter ? Format(counterFormat, model.Count) : "");
        for (int i = 0; i < (model.UseCounter ? 1 : model.Count); ++i) {
            SceneObject* icon = SceneObject::Clone(iconTemplate->Object(), iconParent, true);
            icon->SetActive(true);  // the template isn't
            icon->GetTransform().SetSiblingIndex(1);
            icon->GetInChildren<Image>(true)->SetSprite(model.Icon);
            _icons.push_back(icon);
        }
    }

private:
    LocalizedLabel* label = nullptr;
    std::string passiveTerm, tapTerm, holdTerm;
    Transform* iconTemplate = nullptr;
    Transform* iconParent = nullptr;
    Text* counterText = nullptr;
    std::string counterFormat = "x{0}";
    std::vector<SceneObject*> _icons;
    DESCRIBED(SkillComboView)
};
DESCRIBE(SkillComboView, label, passiveTerm, tapTerm, holdTerm, iconTemplate, iconParent, counterText, counterFormat)
const ViewRegistration<SkillComboView> s_combo{"SkillComboView"};

/// One of a district's rewards to collect: cash, a hero, a skill or a skin.
class DistrictProgressionCollectRewardView : public PopupViewBase<DistrictProgressionCollectRewardViewModel> {
protected:
    void Bindings(Binder& bind, DistrictProgressionCollectRewardViewModel& model) override {
        bind(model.Type, {this, &DistrictProgressionCollectRewardView::SetType});
        bind(model.TitleImage, {this, [this](const Sprite& sprite) {
                                    skillFrame->Object().SetActive(!sprite.IsMissing());
                                    titleImage->Object().SetActive(!sprite.IsMissing());
                                    ShowGiven(*titleImage, sprite);
                                }});
        bind(model.TitleText, {title, [this](const std::string& term) { title->SetTerm(term); }});
        bind(model.CashAmount, {this, [this](const std::string& amount) {
                                    if (amount.empty()) return;
                                    LocalizeExtensions::SetTermWithParams(*title, cashTitle, amount);
                                }});
        bind(model.IconImage, {this, [this](const Sprite& sprite) { ShowGiven(*iconImage, sprite); }});
        bind(model.VideoPreview, {this, [this](const Sprite& sprite) { Video().SetPreview(sprite); }});
        bind(model.VideoClip, {this, [this](const VideoClip& clip) { Video().Show(clip); }});
        bind(model.SkillSprite, {this, [this](const Sprite& sprite) { ShowGiven(*skillIcon, sprite); }});
        bind(model.SkillDescription, {this, [this](const std::string& term) {
                                          if (term.empty()) skillDescription->Object().SetActive(false);
                                          skillDescription->SetTerm(term);
                                      }});
        bind(model.SkinImage, {this, [this](const Sprite& sprite) { ShowSkinPicture(*skinImage, sprite); }});
        bind(model.IsNextRewardAds, {this, [this](bool isForAd) {
                                         nextAdIcon->Object().SetActive(isForAd);
                                         exitButton->Object().SetActive(isForAd);
                                     }});
    }
    void OnBind() override {
        DistrictProgressionCollectRewardViewModel& model = *ViewModel();
        watchAdButton->Bind(model.WatchAdButton);
        _binder(model.ComboViewModels, {this, &DistrictProgressionCollectRewardView::ShowCombos});
        _binder(equipButton, model.Equip);
        _binder.Keep(nextButton->OnClick().Subscribe({this, [this] { ViewModel()->TryGet.Execute(ViewModel()); }}));
        const auto onExit = [this] {
            ViewModel()->Close.Execute();
            characterVideo->StopShowingAll();
        };
        _binder.Keep(exitButton->OnClick().Subscribe({this, onExit}));
    }
    void OnUnbind() override { watchAdButton->Unbind(); }

private:
    static void ShowGiven(Image& image, const Sprite& sprite) {
        if (!sprite.IsMissing()) image.SetSprite(sprite);
    }
    RewardVideo& Video() const { return _type == RewardType::Skill ? *skillVideo : *characterVideo; }

    void SetType(const RewardType& type) {
        _type = type;
        ViewModel()->TitleText.SetValue("");
        characterVideo->StopShowingAll();
        for (Transform* part : {cashObjects, characterObjects, skillObjects, skinObjects}) {
            part->Object().SetActive(false);
        }
        equipButton->Object().SetActive(type == RewardType::Character || type == RewardType::Skin);
        switch (type) {
            case RewardType::Cash:
                iconImage->SetSprite(cashSprite);
                cashObjects->Object().SetActive(true);
                return title->SetTerm(cashTitle);
            case RewardType::Character:
                equipTitle->SetTerm(characterEquipTerm);
                characterObjects->Object().SetActive(true);
                return characterVideo->ShowAll(ViewModel()->HeroVideoClips.Items());
            case RewardType::Skill:
                skillDescription->Object().SetActive(true);
                return skillObjects->Object().SetActive(true);
            case RewardType::Skin:
                equipTitle->SetTerm(skinEquipTerm);
                return skinObjects->Object().SetActive(true);
        }
        throw ArgumentOutOfRangeError("value");
    }

    void ShowCombos(const std::vector<std::shared_ptr<SkillComboViewModel>>& combos) {
        for (IView* view : _comboViews) ComponentFactory->Return(view);
        _comboViews.clear();
        for (const auto& combo : combos) _comboViews.push_back(ComponentFactory->Build(combo, comboParent, true));
    }

    Image* iconImage = nullptr;
    Image* titleImage = nullptr;
    LocalizedLabel* title = nullptr;
    Button* exitButton = nullptr;
    Button* equipButton = nullptr;
    Button* nextButton = nullptr;
    LocalizedLabel* equipTitle = nullptr;
    Transform* nextAdIcon = nullptr;
    ProcessingButtonView* watchAdButton = nullptr;
    std::string cashTitle, characterEquipTerm, skinEquipTerm;
    Sprite cashSprite;
    Transform* cashObjects = nullptr;
    Transform* characterObjects = nullptr;
    RewardVideo* characterVideo = nullptr;
    Transform* skillObjects = nullptr;
    RewardVideo* skillVideo = nullptr;
    Image* skillIcon = nullptr;
    Transform* skillFrame = nullptr;
    Transform* comboParent = nullptr;
    LocalizedLabel* skillDescription = nullptr;
    Transform* skinObjects = nullptr;
    Image* skinImage = nullptr;
    RewardType _type = RewardType::Cash;
    std::vector<IView*> _comboViews;
    DESCRIBED(DistrictProgressionCollectRewardView)
};
DESCRIBE(DistrictProgressionCollectRewardView, iconImage, titleImage, title, exitButton, equipButton, nextButton,
         equipTitle, nextAdIcon, watchAdButton, cashTitle, characterEquipTerm, skinEquipTerm, cashSprite, cashObjects,
         characterObjects, characterVideo, skillObjects, skillVideo, skillIcon, skillFrame, comboParent,
         skillDescription, skinObjects, skinImage)
const ViewRegistration<DistrictProgressionCollectRewardView> s_view{"DistrictProgressionCollectRewardView"};

}  // namespace
}  // namespace game
