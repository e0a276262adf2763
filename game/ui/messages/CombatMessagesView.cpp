#include <algorithm>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/common/CameraUtility.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/LocalizeExtensions.h"
#include "game/ui/common/UiRandomUtility.h"
#include "game/ui/messages/CombatMessagesViewModel.h"
#include "game/ui/messages/MessageViewSettings.h"
#include "game/ui/widgets/UiUtility.h"

namespace game {
namespace {

/// A label that flies between two places in the world, and is then free for the next message.
template <class Model> class FlyingLabelView : public ComponentViewBase<Model> {
protected:
    /// Waits there until it is allowed to fly.
    void Prepare(Vector3 start, Vector3 way, float rotation) {
        this->ViewModel()->IsPooled.SetValue(false);
        this->Object().SetActive(false);
        _start = _position = start;
        _way = way;
        _rotation = rotation;
    }
    void Fly(float seconds) {
        this->Object().SetActive(true);
        Place().PlaceAt(OnScreen());
        if (_flight == nullptr) _flight = CoroutineRunnerRoot::Instance().GetContainer();
        const auto onLanded = [this] {
            this->Object().SetActive(false);
            this->ViewModel()->IsPooled.SetValue(true);
        };
        _flight->Start(CoroutineExtention::StartLerp(seconds, {this, [this](float t) { Show(t); }}, {this, onLanded}));
    }
    virtual void Show(float progress) = 0;
    void Stand(float wayShare, float rollShare) {
        _position = _start + _way * std::clamp(wayShare, 0.0f, 1.0f);
        this->GetTransform().SetLocalRotation(FromEuler({0, 0, _rotation * std::clamp(rollShare, 0.0f, 1.0f)}));
    }
    /// Follows its place in the world, however the camera moves.
    void OnUpdate() override {
        if (_flight == nullptr || !_flight->IsPlaying()) return;
        const Vector2 before = Place().AnchoredPosition;
        Place().PlaceAt(OnScreen());
        Place().AnchoredPosition = MoveTowards(before, Place().AnchoredPosition, moveSpeed);
    }

    float moveSpeed = 4;  // canvas units per frame
    Text* label = nullptr;

private:
    UiTransform& Place() const { return *this->Object().GetUiTransform(); }
    Vector2 OnScreen() const {
        return Vector2(UiUtility::WorldToUISpace(Place().NearestCanvas(), _position, CameraUtility::Main()));
    }

    Vector3 _start{0}, _way{0}, _position{0};
    float _rotation = 0;  // degrees, at the end of the flight
    ICoroutineContainer* _flight = nullptr;
};

class CombatMessageView : public FlyingLabelView<CombatMessageViewModel> {
protected:
    void Bindings(Binder& bind, CombatMessageViewModel& model) override {
        bind(model.Setup, {this, &CombatMessageView::Setup});
        bind(model.Move, {this, [this] { Fly(UiRandomUtility::GetRandom(_viewSettings.lifetime)); }});
    }
    void Show(float progress) override {
        const MessageViewSettings& settings = _viewSettings;
        Stand(settings.moveCurve.Evaluate(progress), settings.rotateCurve.Evaluate(progress));
        const float growth = std::clamp(settings.sizeCurve.Evaluate(progress), 0.0f, 1.0f);
        GetTransform().SetLocalScale(Vector3{settings.size.x + (settings.size.y - settings.size.x) * growth});
        label->SetColor(settings.textColor.Evaluate(progress));
    }

private:
    void Setup(const MessageViewSettings& settings, int value, Vector3 position, Vector3 hitDirection) {
        _viewSettings = settings;
        auto& term = *label->Object().Get<LocalizedLabel>();
        LocalizeExtensions::SetTermWithParams(term, settings.messageString.Text(), value);
        Prepare(position, DrawWay(hitDirection), UiRandomUtility::GetRandom(settings.rotation));
    }
    /// Flies away from the hit, to one side or the other; the farther it flies, the higher.
    Vector3 DrawWay(Vector3 hitDirection) const {
        const float distance = Random::Value();
        const bool isFirstSide = Random::Value() > 0.5f;
        const float yaw = UiRandomUtility::GetRandom(_viewSettings.moveHorizontalRotations[isFirstSide ? 0 : 1]);
        const auto at = [distance](Vector2 range) { return range.x + (range.y - range.x) * distance; };
        const float sideways = at(_viewSettings.moveOffsetSideways);
        return FromEuler({0, yaw, 0}) *
               Vector3{hitDirection.x * sideways, at(_viewSettings.moveOffsetUpwards), hitDirection.z * sideways};
    }

    MessageViewSettings _viewSettings;
    DESCRIBED(CombatMessageView)
};
DESCRIBE(CombatMessageView, moveSpeed, label)
const ViewRegistration<CombatMessageView> s_combatMessage{"CombatMessageView"};

/// A number that rises straight up.
class MessageView : public FlyingLabelView<MessageViewModel> {
protected:
    void Bindings(Binder& bind, MessageViewModel& model) override {
        bind(model.Setup, {this, [this](int value, Color color, Vector3 position) {
                               label->SetText(std::to_string(value));
                               label->SetColor(color);
                               Prepare(position, {0, 3, 0}, Random::Range(0.0f, 30.0f));
                           }});
        bind(model.Move, {this, [this] { Fly(Random::Range(1.0f, 3.0f)); }});
    }
    void Show(float progress) override { Stand(progress, progress); }

private:
    DESCRIBED(MessageView)
};
DESCRIBE(MessageView, moveSpeed, label)
const ViewRegistration<MessageView> s_message{"MessageView"};

/// Has a label made for each new message; labels are reused, never given back.
template <class Model, class Message> class LabelsPopupView : public PopupViewBase<Model> {
protected:
    void Bindings(Binder& bind, Model& model) override {
        bind(model.CreateMessage,
             {this, [this](std::shared_ptr<Message> message) {
                  this->ComponentFactory->Build(message, labelsParent, true)->ViewObject().SetActive(false);
              }});
    }
    Transform* labelsParent = nullptr;
};
class CombatMessagesView : public LabelsPopupView<CombatMessagesViewModel, CombatMessageViewModel> {
    DESCRIBED(CombatMessagesView)
};
DESCRIBE(CombatMessagesView, labelsParent)
const ViewRegistration<CombatMessagesView> s_combatMessages{"CombatMessagesView"};
class MessagesView : public LabelsPopupView<MessagesViewModel, MessageViewModel> {
    DESCRIBED(MessagesView)
};
DESCRIBE(MessagesView, labelsParent)
const ViewRegistration<MessagesView> s_messages{"MessagesView"};

}  // namespace
}  // namespace game
