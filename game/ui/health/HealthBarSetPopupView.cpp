/*
 * Connects the health and name view models to what is drawn. The views that hang over a unit share
 * one base, which stores the position it is given and, on each UpdatePosition, checks the distance
 * to the player, moves the element towards its screen point and reports when that point enters or
 * leaves the screen. The derived views decide how quickly opacity follows. The player's own ring
 * is separate: it is bound by the main popup, which also drives the danger blink.
 */
#include <glm/geometric.hpp>

#include <limits>

#include "engine/base/Format.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/health/BlinkScreenEffect.h"
#include "game/ui/health/HealthBar.h"
#include "game/ui/health/HealthBarConfiguration.h"
#include "game/ui/health/HealthBarSetPopupViewModel.h"
#include "game/ui/widgets/UiUtility.h"

namespace game {
namespace {

/// Stays over a place in the world, and is only seen from close by.
template <class Model> class WorldItemView : public ComponentViewBase<Model> {
protected:
    void Bindings(Binder& bind, Model& model) override {
        // Decided at compile time: a model with IsInvisible must offer Init as well, while for
        // other models _isInvisible stays false.
        if constexpr (requires { model.IsInvisible; }) {
            bind(model.IsInvisible, {this, [this](bool isInvisible) {
                                         _isInvisible = isInvisible;
                                         ApplyAlpha();
                                     }});
            // Puts the element straight on its point; otherwise it would travel there at moveSpeed
            // from wherever it was.
            bind(model.Init, {this, [this](Vector3 position, Camera* camera) {
                                  Rect().PlaceAt(Vector2(ToScreen(position, camera)));
                              }});
        }
        // Only remembered here; the element moves at the next UpdatePosition.
        bind(model.Position, {this, [this](const Vector3& position) { _anchor = position; }});
        bind(model.PlayerTransform, {this, [this](const Ref<Transform>& player) { _player = player; }});
        bind(model.UpdatePosition, {this, &WorldItemView::UpdatePosition});
    }
    virtual void OnEnteredScreen() { ApplyAlphaSoon(); }
    virtual void OnLeftScreen() = 0;
    void ApplyAlpha() {
        if (CanvasGroup* group = this->ViewGroup()) group->Alpha = _isOnScreen && !_isInvisible ? 1 : 0;
    }
    void ApplyAlphaSoon() {
        // A pending update is left to finish. It reads the flags when the wait ends, so leaving
        // and coming back within that time shows the latest state.
        if (_show.IsRunning()) return;
        _show = Show();
        _show.Start(*this);
    }

    float moveSpeed = 0;         // canvas units per frame
    float _distanceToHide = 35;  // m
    Routine _show;

private:
    UiTransform& Rect() { return *this->GetTransform().AsUi(); }
    Vector3 ToScreen(Vector3 place, Camera* camera) {
        return UiUtility::WorldToUISpace(Rect().NearestCanvas(), place, camera);
    }
    Routine Show() {
        co_await Seconds{0.1f};
        ApplyAlpha();
    }
    void UpdatePosition(Camera* camera) {
        if (_player) {
            const Vector3 way = _anchor - _player->Position();
            // Compares squares to avoid a root: at 35 m the limit is 1225, and a unit at exactly
            // that distance is hidden. Without a player the object stays as it is.
            this->Object().SetActive(glm::dot(way, way) < _distanceToHide * _distanceToHide);
        }
        // Comes after the switch above, so an element that has just come back into range is placed
        // in the same call.
        if (!this->Object().IsActiveInHierarchy()) return;
        const Vector3 target = ToScreen(_anchor, camera);
        UiTransform& rect = Rect();
        const Canvas* canvas = rect.NearestCanvas();
        const Vector2 place(rect.Position()), way = Vector2(target) - place;
        const float length = glm::length(way);
        // The speed is turned from canvas units into screen units: 20 at a scale factor of 1.5
        // allows a step of 30.
        const float step = moveSpeed * (canvas == nullptr ? 1 : canvas->ScaleFactor());
        // With 100 to go and a step of 30 it covers 0.3 of the way; within one step it lands
        // exactly on the target. The test for 0 keeps the division out of that case.
        rect.PlaceAt(length <= step || length == 0 ? Vector2(target) : place + way * (step / length));
        rect.Settle();
        // Judged by the target, not by the element, which may still be trailing behind it.
        const bool isOnScreen = target.z >= 0 && target.x >= 0 && target.x < static_cast<float>(Screen::Width()) &&
                                target.y >= 0 && target.y < static_cast<float>(Screen::Height());
        if (isOnScreen == _isOnScreen) return;
        // Has to be stored before the hooks run, because ApplyAlpha reads it.
        _isOnScreen = isOnScreen;
        if (isOnScreen) {
            OnEnteredScreen();
        } else {
            OnLeftScreen();
        }
    }

    Vector3 _anchor{0};
    Ref<Transform> _player;
    // Starts as true, so an element first found off screen gets OnLeftScreen, while one first
    // found on screen gets no call.
    bool _isOnScreen = true;
    bool _isInvisible = false;
};

// A unit's bar over its head. The distance at which it hides comes with its configuration, and
// until one arrives the default of the base applies.
class HealthBarView : public WorldItemView<HealthBarViewModel> {
protected:
    void Bindings(Binder& bind, HealthBarViewModel& model) override {
        bind(model.Configuration, {this, [this](const HealthBarConfiguration* configuration) {
                                       healthView->SetConfiguration(configuration);
                                       if (configuration != nullptr) _distanceToHide = configuration->DistanceToHide;
                                   }});
        bind(model.NormalizedHealth, {healthView, [this](float health) { healthView->SetHealthImpact(health); }});
        bind(model.IsHealthBarVisible, {healthView, [this](bool isVisible) { healthView->SetIsVisible(isVisible); }});
        WorldItemView::Bindings(bind, model);
    }
    void OnLeftScreen() override {
        // A pending show is dropped because the bar is hidden right away.
        _show.Stop();
        // A running impact would go on writing the opacity after the bar has left the screen.
        healthView->StopAnimations();
        healthView->ApplyBaseAlpha();
        // Must stay last: where the bar and this view use the same CanvasGroup, ApplyBaseAlpha
        // would make it visible again.
        ApplyAlpha();
    }

private:
    HealthBar* healthView = nullptr;
    DESCRIBED(HealthBarView)
};
DESCRIBE(HealthBarView, healthView, moveSpeed)
const ViewRegistration<HealthBarView> s_bar{"HealthBarView"};

class NicknameView : public WorldItemView<NicknameViewModel> {
protected:
    void Bindings(Binder& bind, NicknameViewModel& model) override {
        bind(model.Nickname, {nicknameLabel, [this](const std::string& name) { nicknameLabel->SetText(name); }});
        WorldItemView::Bindings(bind, model);
    }
    // Unlike the health bar, a name is hidden after the same short wait as it is shown.
    void OnLeftScreen() override { ApplyAlphaSoon(); }

private:
    Text* nicknameLabel = nullptr;
    DESCRIBED(NicknameView)
};
DESCRIBE(NicknameView, nicknameLabel, moveSpeed)
const ViewRegistration<NicknameView> s_name{"NicknameView"};

/// Health in figures, for developers: 37.5/100.
class NumericHealthBar : public Component {
public:
    void SetMaxHealth(float health) {
        _maxHealth = health;
        Write();
    }
    void SetCurrentHealth(float health) {
        _currentHealth = health;
        Write();
    }

private:
    // Either setter rewrites the whole text, with 0 standing in for a figure that has not come
    // yet.
    void Write() { text->SetText(Format("{0}/{1}", _currentHealth, _maxHealth)); }

    Text* text = nullptr;
    float _maxHealth = 0, _currentHealth = 0;
    DESCRIBED(NumericHealthBar)
};
DESCRIBE(NumericHealthBar, text)

class NumericHealthBarView : public WorldItemView<NumericHealthBarViewModel> {
public:
    // The step then covers whatever distance is left, so UpdatePosition lands on the target each
    // time.
    NumericHealthBarView() { moveSpeed = std::numeric_limits<float>::max(); }  // never lags behind

protected:
    void Bindings(Binder& bind, NumericHealthBarViewModel& model) override {
        bind(model.MaxHealth, {numericHealthView, &NumericHealthBar::SetMaxHealth});
        bind(model.Health, {numericHealthView, &NumericHealthBar::SetCurrentHealth});
        bind(model.DistanceToHide, {this, [this](float distance) { _distanceToHide = distance; }});
        WorldItemView::Bindings(bind, model);
    }
    // Both hooks skip the wait, so the figures appear and vanish in the call that notices the
    // change.
    void OnEnteredScreen() override { ApplyAlpha(); }
    void OnLeftScreen() override { ApplyAlpha(); }

private:
    NumericHealthBar* numericHealthView = nullptr;
    DESCRIBED(NumericHealthBarView)
};
// The speed is left out of this list, unlike in the other two world views, as the constructor sets
// it.
DESCRIBE(NumericHealthBarView, numericHealthView)
const ViewRegistration<NumericHealthBarView> s_number{"NumericHealthBarView"};

class NumericHealthBarSetPopupView : public PopupViewBase<NumericHealthBarSetPopupViewModel> {
protected:
    void Bindings(Binder& bind, NumericHealthBarSetPopupViewModel& model) override {
        bind(model.Units, &GetTransform(), true);
    }
    DESCRIBED(NumericHealthBarSetPopupView)
};
DESCRIBE(NumericHealthBarSetPopupView)
const ViewRegistration<NumericHealthBarSetPopupView> s_numbers{"NumericHealthBarSetPopupView"};

/// A ring that empties, coloured by the health left.
class CirclePlayerHealthBar : public Component {
public:
    void SetHealthBarConfiguration(const HealthBarConfiguration* configuration) {
        _healthBarConfiguration = configuration;
        if (configuration != nullptr) SetHealthColor(1);
    }
    void SetHealthImpact(float health) {
        // A value that comes before the configuration is dropped, not remembered.
        if (_healthBarConfiguration == nullptr) return;
        // Two running tweens would both write the fill of the same image.
        _setHealthTween.Kill();
        const float whole = _healthBarConfiguration->ImpactMainDuration;  // s, for the full ring
        // The time grows with the distance, so the ring moves at an even speed: with 0.4 s for the
        // full ring, going from 1 to 0.75 takes 0.1 s. The colour is that of the final health from
        // the first update on, not of the moving fill.
        _setHealthTween = Tween::Fill(*healthImage, health, std::abs(health - healthImage->Amount) * whole)
                              .SetEase(Ease::Linear)
                              .OnUpdate({this, [this, health] { SetHealthColor(health); }});
    }
    void Reset() {
        _setHealthTween.Kill();
        healthImage->SetAmount(1);
        SetHealthColor(1);
    }

protected:
    // The ring may stop halfway; PlayerHealthBarView sends the current health again when it is
    // enabled.
    void OnDisabled() override { _setHealthTween.Kill(); }

private:
    // The gradient runs from full to empty, so a health of 0.75 reads it at 0.25.
    void SetHealthColor(float health) {
        if (_healthBarConfiguration != nullptr)
            healthImage->SetColor(_healthBarConfiguration->healthColor.Evaluate(1 - health));
    }

    Image* healthImage = nullptr;
    const HealthBarConfiguration* _healthBarConfiguration = nullptr;
    Tween _setHealthTween;
    DESCRIBED(CirclePlayerHealthBar)
};
DESCRIBE(CirclePlayerHealthBar, healthImage)

class PlayerHealthBarView : public ComponentViewBase<PlayerHealthBarViewModel> {
protected:
    void Bindings(Binder& bind, PlayerHealthBarViewModel& model) override {
        // Keep this ahead of Health, since the ring ignores health until it has a configuration.
        bind(model.Configuration, {healthView, [this](const HealthBarConfiguration* configuration) {
                                       healthView->SetHealthBarConfiguration(configuration);
                                   }});
        bind(model.Health, {healthView, [this](float health) { healthView->SetHealthImpact(health); }});
        bind(model.ResetView, {healthView, &CirclePlayerHealthBar::Reset});
        bind(model.Portrait, {portrait, [this](const Sprite& sprite) {
                                  // An empty sprite leaves the earlier portrait in place.
                                  if (sprite.Value()) portrait->SetSprite(sprite);
                              }});
    }
    void OnEnabled() override {
        // There is no view model while the view is unbound, and then there is nothing to show.
        if (ViewModel() != nullptr) healthView->SetHealthImpact(ViewModel()->Health.Value());
    }

private:
    CirclePlayerHealthBar* healthView = nullptr;
    Image* portrait = nullptr;  // shown while the minimap is hidden
    DESCRIBED(PlayerHealthBarView)
};
DESCRIBE(PlayerHealthBarView, healthView, portrait)

/// The player's own health, his enemies' health over their heads, and names.
class HealthBarSetPopupView : public PopupViewBase<HealthBarSetPopupViewModel> {
protected:
    void Bindings(Binder& bind, HealthBarSetPopupViewModel& model) override {
        // When the danger ends only the loop is switched off, so the current blink runs out
        // instead of being cut.
        bind(model.IsDanger, {dangerousEffect, [this](bool isDanger) {
                                  dangerousEffect->SetLoop(isDanger);
                                  if (isDanger) dangerousEffect->Blink();
                              }});
        bind(model.IsPlayerHealthBarInvisible,
             {this, [this](bool isInvisible) { playerHealthBarView->Object().SetActive(!isInvisible); }});
        bind(model.Units, parentTransform, true);
        bind(model.NicknameSet, parentTransform, true);
    }
    // This inner view is not registered by name like the others, so the popup binds and unbinds it
    // along with itself.
    void OnBind() override { playerHealthBarView->Bind(ViewModel()->PlayerHealthBarViewModel); }
    void OnUnbind() override { playerHealthBarView->Unbind(); }

private:
    BlinkScreenEffect* dangerousEffect = nullptr;
    Transform* parentTransform = nullptr;
    PlayerHealthBarView* playerHealthBarView = nullptr;
    DESCRIBED(HealthBarSetPopupView)
};
DESCRIBE(HealthBarSetPopupView, dangerousEffect, parentTransform, playerHealthBarView)
const ViewRegistration<HealthBarSetPopupView> s_view{"HealthBarSetPopupView"};

}  // namespace
}  // namespace game
