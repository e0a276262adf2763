#pragma once
#include <string>
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/common/CommonViewModels.h"

namespace engine {
class Button;
class Image;
class LocalizedLabel;
class Slider;
class Text;
}  // namespace engine

// Widgets used inside many windows. A window names one as a field and binds it to a part of its own model:

namespace game {

/// An icon with an amount, or a sign that the ad which pays for it isn't ready yet.
class PriceView : public ComponentViewBase<PriceViewModel> {
protected:
    void Bindings(Binder& bind, PriceViewModel& model) override;

private:
    Image* icon = nullptr;
    Text* amountLabel = nullptr;
    Transform* pricePanel = nullptr;
    Transform* loadingPanel = nullptr;
    DESCRIBED(PriceView)
};

class ResourceView : public ComponentViewBase<ResourceViewModel> {
protected:
    void Bindings(Binder& bind, ResourceViewModel& model) override;
    void OnBind() override;

private:
    std::string _amountTextFormat = "+{0}";
    Image* _icon = nullptr;
    Text* _amountLabel = nullptr;
    DESCRIBED(ResourceView)
};

/// Shows that its owner is busy. It can still be pressed then; the owner decides what that does.
class ProcessingButtonView : public ComponentViewBase<ProcessingButtonViewModel> {
protected:
    void Bindings(Binder& bind, ProcessingButtonViewModel& model) override;
    void OnBind() override;
    void OnDisabled() override { ShowProcessing(false); }

private:
    void ShowProcessing(const bool& isProcessing);

    Ref<Button> _button;
    Transform* _buttonContentRoot = nullptr;
    Transform* _processingRoot = nullptr;
    DESCRIBED(ProcessingButtonView)
};

/// Follows a point in the world. While that is off the screen, it can't be seen or pressed.
class InteractiveButtonView : public ComponentViewBase<InteractiveButtonViewModel> {
protected:
    void Bindings(Binder& bind, InteractiveButtonViewModel& model) override;
    void OnBind() override;
    void OnUnbind() override { priceView->Unbind(); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Follow();
    Vector2 BesidePanels(Vector2 spot, Vector2 screen) const;

    Button* button = nullptr;
    Transform* buttonHolder = nullptr;
    Transform* _rectTransform = nullptr;  // the one that moves
    PriceView* priceView = nullptr;
    LocalizedLabel* label = nullptr;
    Vector3 _currentPosition{0};
    Vector2 _aside{0};  // how far panels push it away from there
    Subscription _layouts;
    bool _isHide = false;
    DESCRIBED(InteractiveButtonView)
};

struct RaritySprite {
    game::Rarity Rarity = game::Rarity::None;
    engine::Sprite Sprite;
    DESCRIBED(RaritySprite)
};
/// A card with something offered or granted.
class ContentItemView : public ComponentViewBase<ContentItemViewModel> {
public:
    void Reveal(bool isRevealed);
    void SetRarity(const Rarity& rarity);

protected:
    void Bindings(Binder& bind, ContentItemViewModel& model) override;
    void OnBind() override;

private:
    Ref<Transform> _rewardFront;
    Ref<Transform> _rewardBack;
    Image* _icon = nullptr;
    Text* _amountLabel = nullptr;
    Image* _rarityFrontBackground = nullptr;
    Image* _rarityBackBackground = nullptr;
    std::vector<RaritySprite> _frontSprites;
    std::vector<RaritySprite> _backSprites;
    DESCRIBED(ContentItemView)
};

/// A value within its range, with two decimals.
class SliderView : public ComponentViewBase<SliderViewModel> {
protected:
    void Bindings(Binder& bind, SliderViewModel& model) override;
    void OnBind() override;

private:
    void ShowValue(const float& value);
    void OnSlide(float share);

    Slider* slider = nullptr;  // from 0 to 1
    Text* valueLabel = nullptr;
    Vector2 _sliderRange{0};
    DESCRIBED(SliderView)
};

}  // namespace game
