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

// Widgets that many windows have inside. A window names one as a field and binds it to the part of its own model:
//   priceView->Bind(model.Price);

namespace game {

/// An icon with an amount, or a sign that whatever pays is not ready yet.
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

/// Shows that its owner is at work. It can still be pressed then: the owner says what that means.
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

/// Follows a point of the world, and can't be seen or pressed while that is off the screen.
class InteractiveButtonView : public ComponentViewBase<InteractiveButtonViewModel> {
protected:
    void Bindings(Binder& bind, InteractiveButtonViewModel& model) override;
    void OnBind() override;
    void OnUnbind() override { priceView->Unbind(); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Follow();

    Button* button = nullptr;
    Transform* buttonHolder = nullptr;
    Transform* _rectTransform = nullptr;  // the one that is moved
    PriceView* priceView = nullptr;
    LocalizedLabel* label = nullptr;
    Vector3 _currentPosition{0};
    Subscription _layouts;
    bool _isHide = false;
    DESCRIBED(InteractiveButtonView)
};

struct RaritySprite {
    game::Rarity Rarity = game::Rarity::None;
    engine::Sprite Sprite;
    DESCRIBED(RaritySprite)
};
/// A card with something that is offered or granted.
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
