/*
 * Draws the player's cash against its limit as text and as a bar, swaps the backgrounds for the
 * highlighted look, and shows recent losses in a label that fades away. The two amounts arrive
 * through separate bindings, so both are cached and go through one redraw. Losses come as a
 * command instead of a state: they are summed for as long as the label can still be seen, and a
 * tween that restarts with each loss decides how long that is.
 */
#include <algorithm>
#include <string>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/cash/CashPopupViewModels.h"

namespace game {
namespace {

/// The cash that the player carries, and how much he can carry. It lights up when full.
class CityCashPopupView : public PopupViewBase<CityCashPopupViewModel> {
protected:
    void Bindings(Binder& bind, CityCashPopupViewModel& model) override {
        bind(model.CurrentCash, {this, [this](int cash) {
                                     _currentCash = cash;
                                     UpdateCash();
                                 }});
        bind(model.MaxCash, {this, [this](int cash) {
                                 _maxCash = cash;
                                 UpdateCash();
                             }});
        const auto highlight = [this](bool isHighlighted) {
            backgroundImage->IsDrawn = !isHighlighted;
            highlightBackgroundImage->IsDrawn = isHighlighted;
            highlightImage->IsDrawn = isHighlighted;
        };
        bind(model.IsPopupHighlighted, {this, highlight});
        bind(model.IsCanvasDisabled, {this, [this](bool isDisabled) { popupCanvas->Object().SetActive(!isDisabled); }});
        bind(model.ShowLoss, {this, &CityCashPopupView::ShowLoss});
        bind(popupButton, model.OnPopupClicked);
    }

private:
    /// Shown under the purse. Losses in a row add up; money picked up again is deducted.
    void ShowLoss(int amount) {
        // A loss that arrives while the canvas is off is dropped: it is neither shown later nor
        // added to the total.
        if (!popupCanvas->Object().IsActive()) return;
        // The label's alpha tells whether a run of losses is still on. A loss of 50 and then 30
        // during the fade shows -$80; once the alpha has reached 0, the 30 counts alone.
        _lost = (lossGroup->Alpha > 0 ? _lost : 0) + amount;
        // A negative amount lowers the total: -100 after a total of 80 leaves -20, so the label
        // vanishes at once and the next loss starts from 0.
        if (_lost <= 0) {
            _fading.Kill();
            lossGroup->Alpha = 0;
            return;
        }
        lossLabel->SetText("-$" + std::to_string(_lost));
        lossGroup->Alpha = 1;
        // The latest loss gets the full 1.5 s hold and 0.7 s fade, however far the previous fade
        // had come.
        _fading.Kill();
        _fading = Tween::Sequence().AppendInterval(1.5f).Append(Tween::Alpha(*lossGroup, 0, 0.7f));
    }
    void UpdateCash() {
        std::string current = std::to_string(_currentCash);
        // Pads to four characters, so "75" gets two spaces in front. The min keeps the unsigned
        // subtraction from wrapping round when there are five digits or more.
        current.insert(0, 4 - std::min<std::size_t>(4, current.size()), ' ');
        // The digits are 0.58 em wide: with narrower steps they would overlap.
        cashLabel->SetText("<mspace=0.62em>" + current + "/" + std::to_string(_maxCash));
        // A limit of 0, which is also the initial value, gives an empty bar instead of a division
        // by zero.
        cashBar->SetAmount(_maxCash > 0 ? static_cast<float>(_currentCash) / static_cast<float>(_maxCash) : 0);
    }

    Transform* popupCanvas = nullptr;
    Button* popupButton = nullptr;
    Text* cashLabel = nullptr;
    Image* cashBar = nullptr;
    Image* backgroundImage = nullptr;
    Image* highlightBackgroundImage = nullptr;
    Image* highlightImage = nullptr;
    CanvasGroup* lossGroup = nullptr;
    Text* lossLabel = nullptr;
    int _currentCash = 0, _maxCash = 0, _lost = 0;
    Tween _fading;
    DESCRIBED(CityCashPopupView)
};
DESCRIBE(CityCashPopupView, popupCanvas, popupButton, cashLabel, cashBar, backgroundImage, highlightBackgroundImage,
         highlightImage, lossGroup, lossLabel)
const ViewRegistration<CityCashPopupView> s_view{"CityCashPopupView"};

}  // namespace
}  // namespace game
