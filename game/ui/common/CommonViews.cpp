/*
 * Connects small reusable widgets to their models: prices, resources, busy buttons, buttons that
 * track a point in the world, content cards and sliders. Bindings ties model values to parts of
 * the view, and OnBind does what needs the bound model, such as handing the view's own node back
 * through ViewTransform. Clicks return through the model's commands, and the slider writes its
 * value back. The world button also runs at canvas layouts while enabled, using the position that
 * its binding stored.
 */
#include "game/ui/common/CommonViews.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/common/CameraUtility.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/widgets/KeepsSignsOff.h"

namespace game {

DESCRIBE(PriceView, icon, amountLabel, pricePanel, loadingPanel)
DESCRIBE(ResourceView, _amountTextFormat, _icon, _amountLabel)
DESCRIBE(ProcessingButtonView, _button, _buttonContentRoot, _processingRoot)
DESCRIBE(InteractiveButtonView, button, buttonHolder, _rectTransform, priceView, label)
DESCRIBE(RaritySprite, Rarity, Sprite)
DESCRIBE(ContentItemView, _rewardFront, _rewardBack, _icon, _amountLabel, _rarityFrontBackground, _rarityBackBackground,
         _frontSprites, _backSprites)
DESCRIBE(SliderView, slider, valueLabel)
static const ViewRegistration<PriceView> s_price{"PriceView"};
static const ViewRegistration<ResourceView> s_resource{"ResourceView"};
static const ViewRegistration<ProcessingButtonView> s_processing{"ProcessingButtonView"};
static const ViewRegistration<InteractiveButtonView> s_interactive{"InteractiveButtonView"};
static const ViewRegistration<ContentItemView> s_content{"ContentItemView"};
static const ViewRegistration<SliderView> s_slider{"SliderView"};

// ---- price and resource

void PriceView::Bindings(Binder& bind, PriceViewModel& model) {
    bind(model.IconSprite, {icon, &Image::SetSprite});
    bind(model.Amount, {amountLabel, [this](int amount) { amountLabel->SetNumber("", amount); }});
    bind(model.ShowAmountLabel, {this, [this](bool isShown) { amountLabel->Object().SetActive(isShown); }});
    // The two panels swap, so exactly one of them is switched on after each change.
    bind(model.ShowLoading, {this, [this](bool isLoading) {
                                 pricePanel->Object().SetActive(!isLoading);
                                 loadingPanel->Object().SetActive(isLoading);
                             }});
}

void ResourceView::Bindings(Binder& bind, ResourceViewModel& model) {
    bind(model.IconSprite, {_icon, &Image::SetSprite});
    // The format is a described field; with its default of "+{0}", an amount of 5 reads "+5".
    bind(model.Amount, {this, [this](int amount) { _amountLabel->SetText(Format(_amountTextFormat, amount)); }});
}
void ResourceView::OnBind() { ViewModel()->ViewTransform.SetValue(&GetTransform()); }

// ---- a button for something that takes a while

void ProcessingButtonView::Bindings(Binder& bind, ProcessingButtonViewModel& model) {
    bind(model.IsProcessing, {this, &ProcessingButtonView::ShowProcessing});
    // The button is optional. Without one the view still shows the busy state, but raises no
    // Click.
    if (_button != nullptr) bind(_button.Get(), model.Click);
}
void ProcessingButtonView::OnBind() { ViewModel()->ViewTransform.SetValue(&GetTransform()); }
// OnDisabled also calls this with false and leaves the model alone, so IsProcessing can still be
// true while the content is shown.
void ProcessingButtonView::ShowProcessing(const bool& isProcessing) {
    _buttonContentRoot->Object().SetActive(!isProcessing);
    _processingRoot->Object().SetActive(isProcessing);
}

// ---- a button over something in the world

void InteractiveButtonView::Bindings(Binder& bind, InteractiveButtonViewModel& model) {
    // Only stored here; Follow turns it into a place on the canvas at the next layout.
    bind(model.Position, {this, [this](Vector3 position) { _currentPosition = position; }});
    bind(model.IsActive, {this, [this](bool isActive) {
                              buttonHolder->Object().SetActive(isActive);
                              _isHide = !isActive;
                          }});
    bind(model.LabelId, {label, [this](const std::string& term) { label->SetTerm(term); }});
    bind(model.HasPrice, {this, [this](bool hasPrice) { priceView->Object().SetActive(hasPrice); }});
    bind(button, model.Click);
}
void InteractiveButtonView::OnBind() {
    // An alpha of 0 also tells Follow that the button wasn't seen before, so its first placing is
    // immediate, without a glide.
    ViewGroup()->Alpha = 0;  // until it is in place
    priceView->Bind(ViewModel()->Price);
    ViewModel()->ViewTransform.SetValue(&GetTransform());
}

// Follows after the camera has moved, or the button would trail behind its target.
void InteractiveButtonView::OnEnabled() {
    _layouts = Canvas::WillLayout().Subscribe({this, &InteractiveButtonView::Follow});
}
void InteractiveButtonView::OnDisabled() { _layouts.End(); }

void InteractiveButtonView::Follow() {
    const Camera* camera = CameraUtility::Main();
    const UiTransform* place = GetTransform().AsUi();
    const Canvas* canvas = place == nullptr ? nullptr : place->NearestCanvas();
    // Leaves alpha and place as they were; the binding of IsActive has already switched the holder
    // off when the button is hidden.
    if (_isHide || camera == nullptr || canvas == nullptr) return;
    const Vector3 view = camera->WorldToView(_currentPosition);
    // View coordinates run from 0 to 1 across the screen, and z must be positive for a point in
    // front of the camera. A point behind it could otherwise pass the x and y tests.
    const bool isSeen = view.z > 0 && view.x >= 0 && view.x < 1 && view.y >= 0 && view.y < 1;
    // Alpha doubles as the memory of the last layout: the exchange writes the new state and
    // returns the old one.
    const bool wasSeen = std::exchange(ViewGroup()->Alpha, isSeen ? 1.0f : 0.0f) > 0;
    button->SetInteractable(isSeen);
    const Vector2 screen = canvas->GetTransform().AsUi()->LocalRect().Size;
    // Moves the origin from the corner to the middle of the canvas: with a width of 1000, a view.x
    // of 0.75 gives 250.
    const Vector2 spot{(view.x - 0.5f) * screen.x, (view.y - 0.5f) * screen.y};
    constexpr float Glide = 2500;  // canvas units a second: it mustn't jump once it passes the end of a panel
    // Must come before BesidePanels, which reads _aside to learn where the button is now. A button
    // that has just come into sight has no former place to stay near.
    if (!wasSeen) _aside = Vector2{0};
    const Vector2 aside = BesidePanels(spot, screen) - spot;
    // Only the push away from panels glides; the spot itself is followed exactly. At 0.016 seconds
    // a frame, the push changes by at most 40 units.
    _aside = wasSeen ? MoveTowards(_aside, aside, Glide * Clock::RealDelta()) : aside;
    _rectTransform->AsUi()->AnchoredPosition = spot + _aside;
}

/// A place where the whole button is seen and covers neither the map nor a message: the one nearest to where it is now,
/// or it would hop from one side of them to the other.
Vector2 InteractiveButtonView::BesidePanels(Vector2 spot, Vector2 screen) const {
    constexpr float Edge = 24;                         // canvas units
    constexpr Vector2 Hints{630, 510}, Map{390, 350};  // from the upper right corner, and from the upper left one
    const Vector2 size = button->GetTransform().AsUi()->Size(), half = screen / 2.0f;
    // The floor of 0 keeps the bounds of the clamp below in order when the canvas is narrower than
    // the button with its margins.
    const float limit = std::max(half.x - size.x / 2 - Edge, 0.0f);
    const Vector2 now = spot + _aside;
    spot.x = std::clamp(spot.x, -limit, limit);
    // The spot is the middle of the button's lower edge, so its full height is taken off at the
    // top.
    spot.y = std::min(spot.y, half.y - Edge - size.y);
    // With a canvas of 1920 by 1080, half is (960, 540): the hints cover x from 330 to 960 and y
    // from 30 to 540, the map x from -960 to -570 and y from 190 to 540.
    std::vector<Rect> boxes{{half - Hints, Hints}, {{-half.x, half.y - Map.y}, Map}};
    KeepsSignsOff::AddBoxes(*_rectTransform->AsUi()->UiParent(), Edge / 2, boxes);
    for (const Rect& box : boxes) {
        if (!box.Overlaps({{spot.x - size.x / 2, spot.y}, size})) continue;
        const Vector2 middle = box.Centre();
        // Half of both widths is the distance between middles at which the two just touch. On that
        // canvas, a 200 by 100 button at (300, 200) overlaps the hints, whose middle is (645,
        // 285). The way out is 415, so beside is (230, 200) and below is (300, -70). If the button
        // is at (300, 200) now, beside wins with 70 against 270.
        const float wayOut = (size.x + box.Size.x) / 2;
        const float x = middle.x > 0 ? middle.x - wayOut : middle.x + wayOut;
        const float y = middle.y > 0 ? box.Min.y - size.y : box.Max().y;
        const Vector2 beside{x, spot.y}, below{spot.x, y};
        spot = Distance(beside, now) < Distance(below, now) ? beside : below;
    }
    return spot;
}

// ---- a card with content

void ContentItemView::Bindings(Binder& bind, ContentItemViewModel& model) {
    bind(model.ItemRarity, {this, &ContentItemView::SetRarity});
    bind(model.IconSprite, {_icon, &Image::SetSprite});
    bind(model.Amount, {_amountLabel, [this](int amount) { _amountLabel->SetNumber("", amount); }});
    bind(model.ShowAmountLabel, {this, [this](bool isShown) { _amountLabel->Object().SetActive(isShown); }});
}
void ContentItemView::OnBind() { ViewModel()->ViewTransform.SetValue(&GetTransform()); }

void ContentItemView::SetRarity(const Rarity& rarity) {
    // The first entry for the rarity wins. A rarity without an entry gives an empty sprite, and
    // front and back are looked up separately.
    auto spriteOf = [&rarity](const std::vector<RaritySprite>& sprites) {
        const auto found = std::ranges::find(sprites, rarity, &RaritySprite::Rarity);
        return found == sprites.end() ? Sprite() : found->Sprite;
    };
    _rarityBackBackground->SetSprite(spriteOf(_backSprites));
    _rarityFrontBackground->SetSprite(spriteOf(_frontSprites));
}
// Turns the card over. Either side may be absent, and no model value drives this, so the owner has
// to call it.
void ContentItemView::Reveal(bool isRevealed) {
    if (_rewardBack != nullptr) _rewardBack->Object().SetActive(!isRevealed);
    if (_rewardFront != nullptr) _rewardFront->Object().SetActive(isRevealed);
}

// ---- slider

void SliderView::Bindings(Binder& bind, SliderViewModel& model) {
    bind(model.Value, {this, &SliderView::ShowValue});
    // Only stored; the handle and label are refreshed when ShowValue next runs.
    bind(model.Range, {this, [this](Vector2 range) { _sliderRange = range; }});
}
void SliderView::OnBind() {
    ShowValue(ViewModel()->Value.Value());  // once more, now that the range is known
    // Subscribed after the handle is placed, so that this first placing isn't taken for a slide by
    // the player.
    _binder.Keep(slider->OnChanged().Subscribe({this, &SliderView::OnSlide}));
}

/// When this echoes the player's own change, the slider stays under his finger.
void SliderView::ShowValue(const float& value) {
    constexpr float Tolerance = 0.01f;
    const float length = _sliderRange.y - _sliderRange.x;
    // In a range of 10 to 30, a value of 15 gives 0.25. An empty range gives 0 instead of a
    // division by zero. The label below shows the value itself, not clamped.
    const float share = length == 0 ? 0 : std::clamp((value - _sliderRange.x) / length, 0.0f, 1.0f);
    valueLabel->SetText(Format("{0:0.00}", value));
    // Smaller differences change the label alone: in a range of 0 to 100, that is any step of less
    // than 1.
    if (std::abs(share - slider->Value()) >= Tolerance) slider->SetValue(share);
}
// The reverse of the share in ShowValue: 0.25 in a range of 10 to 30 sets 15. Setting the model's
// value is what updates the label, through its binding.
void SliderView::OnSlide(float share) {
    ViewModel()->Value.SetValue(_sliderRange.x + std::clamp(share, 0.0f, 1.0f) * (_sliderRange.y - _sliderRange.x));
}

}  // namespace game
