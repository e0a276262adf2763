#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>
#include <string>
#include <utility>
#include <vector>

#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/input/Pointers.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GestureArea.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/UiTree.h"
#include "engine/ui/Windows.h"
#include "game/audio/GlobalAudioPlayer.h"

namespace game {
namespace {

using namespace engine;

/// Lets keys operate a window; its object is a ring, the window's last child. Arrows, D-pad and left stick choose a
/// widget, Submit presses it, Back presses the window's closeButton. W A S D and the right stick move a map or turn a
/// figure, Q and E or the triggers zoom. While such a window is open, the mouse is free and the hero ignores keys; if
/// several are open, the newest listens.
class WindowKeys : public Component {
public:
    /// Opening the first window and closing the last make a sound. When one replaces another, only the button clicks.
    static void HearWindows() {
        static bool s_wasOpen = false;
        const bool isOpen = !Open().empty();
        if (std::exchange(s_wasOpen, isOpen) != isOpen) {
            GlobalAudioPlayer::PlaySFX(isOpen ? "WindowOpens" : "WindowCloses");
        }
    }

protected:
    void OnEnabled() override {
        Open().push_back(this);
        Pointers::WaitForAnswer(true);
        _wasBack = _wasSubmit = true;  // the press that opened the window isn't meant for it
        _direction = Vector2{0};
        _chosen = _ringed = _used = _opener = nullptr;
        _hasPlace = false;
        _age = 0;
        _isShown = InputControls::Device() == InputDevice::Gamepad;
        if (auto* ring = Object().Get<Image>()) ring->IsDrawn = false;
    }
    void OnDisabled() override {
        std::erase(Open(), this);
        Pointers::WaitForAnswer(false);
        LetGo();
    }

    void OnUpdate() override {
        if (_pressing > 0 && --_pressing == 0) Pointers::Release(Finger);
        const bool back = IsPressed("Back"), submit = IsPressed("Submit");
        const bool goesBack = !std::exchange(_wasBack, back) && back;
        const bool submits = !std::exchange(_wasSubmit, submit) && submit;
        if (Open().back() != this) return ShowRing(nullptr);
        if (goesBack) return GoBack();
        if (!_chooses) return;
        if (_age < 2) return static_cast<void>(++_age);  // nothing is in place yet

        HearHand();
        LoseGone();
        const Vector2 step = Step();
        if (step != Vector2{0} || submits || (_isShown && !_chosen)) Choose(step, submits);
        if (InputControls::Device() == InputDevice::Finger || IsMouseMoving()) _isShown = false;
        if (_pressing == 0) MovePicture();
        ShowRing(_isShown ? _chosen.Get() : nullptr);
    }

private:
    static constexpr int Finger = -1;
    static std::vector<WindowKeys*>& Open() {
        static auto& open = *new std::vector<WindowKeys*>;
        return open;
    }
    static bool IsPressed(const char* action) {
        const InputAction* found = InputAction::Find(action);
        return found != nullptr && found->Value().x > 0.5f;
    }
    static bool IsMouseMoving() {
        const auto all = Pointers::All();
        return std::any_of(all.begin(), all.end(),
                           [](const Pointer& p) { return p.Id == 0 && p.Movement != Vector2{0}; });
    }
    UiTransform& Window() const { return *GetTransform().AsUi()->UiParent(); }

    /// Keys can go back from a page even if a finger or the mouse opened it.
    void HearHand() {
        for (const Pointer& pointer : Pointers::All()) {
            if (pointer.Id == Finger || !pointer.WentDown) continue;
            UiTransform* at = UiTree::Hit(pointer.Position);
            while (at != nullptr && !IsPressable(at->Object())) at = at->UiParent();
            if (at != nullptr && IsBelow(*at, Window())) _used = at;
        }
    }
    /// Leaving a page returns to the button that led there. A new page starts at its own first choice: whatever is
    /// where the last button was might restart a mission.
    void LoseGone() {
        auto isGone = [](const Ref<UiTransform>& node) { return node && !node->Object().IsActiveInHierarchy(); };
        auto isWithPage = [](const Ref<UiTransform>& node) { return node->Object().IsActive(); };
        const Ref<UiTransform> used = isGone(_used) ? std::exchange(_used, nullptr) : nullptr;
        const Ref<UiTransform> chosen = isGone(_chosen) ? std::exchange(_chosen, nullptr) : nullptr;
        if (!used && !chosen) return;
        if (chosen && isWithPage(chosen)) _hasPlace = false;
        if (_opener && _opener->Object().IsActiveInHierarchy()) {
            _chosen = std::exchange(_opener, nullptr);
        } else if (used && isWithPage(used)) {
            _opener = used;
        }
    }
    void Choose(Vector2 step, bool submits) {
        std::vector<UiTransform*> choices;
        UiTransform* whole = nullptr;  // a button behind everything, like the one that continues a conversation
        Collect(Window(), choices, whole);
        if (std::find(choices.begin(), choices.end(), _chosen.Get()) == choices.end()) _chosen = nullptr;
        if (step != Vector2{0}) {
            _isShown = true;
            if (!Slide(step)) _chosen = _chosen ? Next(choices, step) : First(choices);
        }
        if (submits) Submit(choices, whole);
        if (_isShown && !_chosen) _chosen = First(choices);
    }

    // ---- what can be chosen

    template <class Handler> static bool Listens(const SceneObject& object) {
        for (Component* component : object.Components()) {
            if (component->IsActiveAndEnabled() && ComponentAs<Handler>(*component) != nullptr) return true;
        }
        return false;
    }
    static bool IsPressable(const SceneObject& object) {
        if (const Button* button = object.Get<Button>()) return button->IsInteractable;
        if (Listens<IPointerClickHandler>(object)) return true;
        return Listens<IPointerDownHandler>(object) &&
               (object.Get<Slider>() != nullptr || !Listens<IDragHandler>(object));
    }
    static ScrollView* ListOf(const UiTransform& node) {
        for (const UiTransform* at = &node; at != nullptr; at = at->UiParent()) {
            if (auto* list = at->Object().Get<ScrollView>()) return list;
        }
        return nullptr;
    }
    static Vector2 MiddleOf(const UiTransform& node) { return Vector2(node.ToWorld({node.LocalRect().Centre(), 0})); }

    /// Whether a finger would touch this node there; a list row counts even while scrolled out of sight.
    static bool IsReachable(const UiTransform& node) {
        for (UiTransform* at = UiTree::Hit(MiddleOf(node)); at != nullptr; at = at->UiParent()) {
            if (at == &node) return true;
            if (IsPressable(at->Object())) break;
        }
        return ListOf(node) != nullptr;
    }
    void Collect(UiTransform& node, std::vector<UiTransform*>& choices, UiTransform*& whole) const {
        for (int i = 0; i < node.ChildCount(); ++i) {
            UiTransform* child = node.Child(i)->AsUi();
            if (child == nullptr || !child->Object().IsActive() || child->Object().IsDoomed()) continue;
            if (const CanvasGroup* group = child->Parts.Group;
                group != nullptr && (group->Alpha < 0.1f || !group->IsInteractable || !group->BlocksTouches))
                continue;
            if (IsPressable(child->Object())) {
                if (child->Size().x >= Window().Size().x * 0.95f) {
                    whole = child;
                } else if (IsReachable(*child)) {
                    choices.push_back(child);
                }
            }
            Collect(*child, choices, whole);
        }
    }
    static bool IsGolden(const UiTransform& node) {
        const auto* look = node.Object().Get<Image>();
        return look != nullptr && look->Bottom.A > 0 && look->Color == Windows::ColorOf("gold");
    }
    static UiTransform* Main(const std::vector<UiTransform*>& choices) {
        const auto found = std::ranges::find_if(choices, [](const UiTransform* choice) { return IsGolden(*choice); });
        return found == choices.end() ? nullptr : *found;
    }
    static bool IsBelow(const UiTransform& node, const UiTransform& above) {
        const UiTransform* at = &node;
        while (at != nullptr && at != &above) at = at->UiParent();
        return at != nullptr;
    }
    /// The golden button on the same card, or else on the same shelf.
    static UiTransform* GoldenBeside(const UiTransform& node, const std::vector<UiTransform*>& choices) {
        for (const UiTransform* around = node.UiParent(); around != nullptr; around = around->UiParent()) {
            for (UiTransform* choice : choices) {
                if (IsGolden(*choice) && IsBelow(*choice, *around)) return choice;
            }
        }
        return nullptr;
    }
    /// If the last choice is gone, the one now nearest to its place; else the golden button, which most players came
    /// for; else the first that doesn't just close the window.
    UiTransform* First(const std::vector<UiTransform*>& choices) const {
        if (_hasPlace && !choices.empty()) {
            constexpr float Bar = 1e6f;  // only if there is nothing else
            auto far = [this](const UiTransform* choice) {
                return glm::distance(MiddleOf(*choice), _lastPlace) + (IsInBar(*choice) ? Bar : 0);
            };
            return *std::min_element(choices.begin(), choices.end(),
                                     [&](UiTransform* a, UiTransform* b) { return far(a) < far(b); });
        }
        UiTransform* main = _startsAtMain ? Main(choices) : nullptr;
        if (main != nullptr) return main;
        for (UiTransform* choice : choices) {
            if (choice->Object().Name() != "closeButton" && choice->Object().Name() != "ScreenButton") return choice;
        }
        return choices.empty() ? nullptr : choices.front();
    }

    // ---- choosing

    /// One step on the first press, then more while it is held.
    Vector2 Step() {
        constexpr float Wait = 0.4f, Again = 0.13f;  // s
        Vector2 way{0};
        for (const char* device : {"keyboard/", "gamepad/"}) {
            auto is = [&](const char* key) {
                return InputControls::IsPressed(std::string(device) + key) ? 1.0f : 0.0f;
            };
            way += Vector2{is("right") - is("left"), is("up") - is("down")};
        }
        const Vector2 stick = InputControls::Read("gamepad/leftStick");
        if (glm::length(stick) > 0.6f) way += stick;
        if (std::abs(way.x) >= std::abs(way.y)) {
            way = Vector2{way.x > 0.5f ? 1 : way.x < -0.5f ? -1 : 0, 0};
        } else {
            way = Vector2{0, way.y > 0 ? 1 : -1};
        }
        if (way == Vector2{0} || way != _direction) {
            _direction = way;
            _nextStep = Clock::RealTime() + Wait;
            return way;
        }
        if (Clock::RealTime() < _nextStep) return Vector2{0};
        _nextStep = Clock::RealTime() + Again;
        return way;
    }
    struct Box {
        Vector2 Low, High;
        explicit Box(const UiTransform& node) {
            Vector2 corners[4];
            node.Corners(corners);
            Low = corners[0];
            High = corners[2];
        }
    };
    bool IsInBar(const UiTransform& node) const {
        for (const UiTransform* at = &node; at != nullptr && !_bar.empty(); at = at->UiParent()) {
            if (at->Object().Name() == _bar) return true;
        }
        return false;
    }
    /// Any button may be the nearest one to a map, even one that quits.
    UiTransform* Next(const std::vector<UiTransform*>& choices, Vector2 step) const {
        UiTransform* main = _chosen->Object().Get<GestureArea>() == nullptr ? nullptr : Main(choices);
        return main != nullptr ? main : Nearest(choices, step);
    }
    /// Being straight ahead counts more than being near.
    UiTransform* Nearest(const std::vector<UiTransform*>& choices, Vector2 step) const {
        constexpr float AcrossCosts = 2.5f;
        const int along = step.x != 0 ? 0 : 1, across = 1 - along;
        const Box from(*_chosen);
        const Vector2 here = (from.Low + from.High) * 0.5f;
        const ScrollView* list = ListOf(*_chosen);
        UiTransform* best = _chosen.Get();
        float least = std::numeric_limits<float>::max();
        for (UiTransform* choice : choices) {
            if (choice == _chosen.Get() || (step.x != 0 && IsInBar(*choice) != IsInBar(*_chosen))) continue;
            const Box to(*choice);
            const Vector2 there = (to.Low + to.High) * 0.5f;
            const float ahead = (there[along] - here[along]) * step[along];
            if (ahead < 2) continue;
            const float beside =
                std::max({0.0f, to.Low[across] - from.High[across], from.Low[across] - to.High[across]});
            // In a list, a sideways step stays in its row and stops at the row's end.
            if (step.x != 0 && beside > 0 && ListOf(*choice) != nullptr && ListOf(*choice) == list) continue;
            // A neighbour in the same row can't be reached by going up or down.
            const float overlap = std::min(from.High[along], to.High[along]) - std::max(from.Low[along], to.Low[along]);
            if (beside > 0 &&
                overlap > 0.6f * std::min(from.High[along] - from.Low[along], to.High[along] - to.Low[along]))
                continue;
            const float cost = ahead + AcrossCosts * beside + 0.3f * std::abs(there[across] - here[across]);
            if (cost < least) {
                least = cost;
                best = choice;
            }
        }
        return best;
    }
    bool Slide(Vector2 step) {
        auto* slider = _chosen ? _chosen->Object().Get<Slider>() : nullptr;
        if (slider == nullptr || step.x == 0) return false;
        const float value = slider->Value() + step.x * (slider->Max - slider->Min) / 20;
        slider->SetValue(std::clamp(value, slider->Min, slider->Max));
        return true;
    }

    // ---- pressing

    void Submit(const std::vector<UiTransform*>& choices, UiTransform* whole) {
        UiTransform* wanted = _chosen.Get();
        if (wanted == nullptr && whole != nullptr && choices.empty()) wanted = whole;
        if (wanted == nullptr) wanted = First(choices);
        if (wanted == nullptr || wanted->Object().Get<Slider>() != nullptr) return;
        // In a shop, a second press on the same item moves to the button that sells it.
        if (!_startsAtMain && wanted == _used && !IsGolden(*wanted)) {
            if (UiTransform* sells = GoldenBeside(*wanted, choices)) {
                _chosen = sells;
                return;
            }
        }
        _used = wanted;
        Press(MiddleOf(*wanted));
    }
    /// Pressed like a finger would, so that it feels and sounds the same.
    void Press(Vector2 place) {
        LetGo();
        Pointers::Press(Finger, place);
        _pressing = 3;
    }
    void LetGo() {
        Pointers::Release(Finger);
        _pressing = 0;
        _isMoving = false;
    }
    void GoBack() {
        for (const char* name : {"closeButton", "backBtn", "exitButton", "nextButton", "claimButton"}) {
            const Transform* found = FindBelow(Window(), name);
            auto* button = found == nullptr ? nullptr : found->Object().Get<Button>();
            if (button != nullptr) return button->OnPointerClick({});
        }
    }
    static Transform* FindBelow(Transform& node, std::string_view name) {
        for (int i = 0; i < node.ChildCount(); ++i) {
            Transform& child = *node.Child(i);
            if (!child.Object().IsActive()) continue;
            if (child.Object().Name() == name) return &child;
            if (Transform* found = FindBelow(child, name)) return found;
        }
        return nullptr;
    }

    // ---- maps and figures

    static UiTransform* FindPicture(UiTransform& node) {
        for (int i = node.ChildCount() - 1; i >= 0; --i) {
            UiTransform* child = node.Child(i)->AsUi();
            if (child == nullptr || !child->Object().IsActive()) continue;
            if (UiTransform* found = FindPicture(*child)) return found;
            const SceneObject& object = child->Object();
            if (object.Get<GestureArea>() != nullptr) return child;
            if (object.Get<Slider>() == nullptr && object.Get<ScrollView>() == nullptr && Listens<IDragHandler>(object))
                return child;
        }
        return nullptr;
    }
    void MovePicture() {
        constexpr float Speed = 0.7f;  // screen heights per second
        const auto valueOf = [](const char* name) {
            const InputAction* action = InputAction::Find(name);
            return action == nullptr ? Vector2{0} : action->Value();
        };
        const Vector2 way = valueOf("MovePicture");
        const float zoom = valueOf("ZoomIn").x - valueOf("ZoomOut").x;
        if (way == Vector2{0} && zoom == 0 && !_isMoving) return;
        UiTransform* picture = FindPicture(Window());
        if (picture == nullptr) return;
        const float scale = picture->NearestCanvas()->ScaleFactor();
        const bool isMap = picture->Object().Get<GestureArea>() != nullptr;
        // The next press is meant for its crosshair.
        if (isMap && InputControls::Device() == InputDevice::Gamepad) _chosen = picture;
        if (zoom != 0) {
            PointerEvent event;
            event.Position = MiddleOf(*picture);
            event.Scroll = {0, zoom * 8 * Clock::RealDelta()};
            for (IScrollHandler* handler : picture->Object().GetAll<IScrollHandler>()) handler->OnScroll(event);
        }
        if (way == Vector2{0}) {
            if (_isMoving) LetGo();
            return;
        }
        if (!std::exchange(_isMoving, true)) {
            _place = MiddleOf(*picture);
            Pointers::Press(Finger, _place);
        }
        // To look right, the map is dragged left.
        _place += way * (isMap ? -1.0f : 1.0f) * Speed * Canvas::Height * scale * Clock::RealDelta();
        Pointers::Move(Finger, _place);
    }

    // ---- the ring

    void ShowRing(UiTransform* around) {
        constexpr float Margin = 7;
        auto* ring = Object().Get<Image>();
        const Ref<UiTransform> before = std::exchange(_ringed, Ref<UiTransform>(around));
        ring->IsDrawn = around != nullptr && before && before->Object().IsActiveInHierarchy();
        if (around == nullptr) return;
        if (around != before.Get()) return ScrollTo(*around);  // a new page or list takes its place in this frame
        _lastPlace = MiddleOf(*around);
        _hasPlace = true;
        const Box box(*around);
        UiTransform& own = *GetTransform().AsUi();
        const float scale = own.NearestCanvas()->ScaleFactor();
        own.SetSize((box.High - box.Low) / scale + Vector2{2 * Margin});
        own.PlaceAt((box.Low + box.High) * 0.5f);
        const auto* look = around->Object().Get<Image>();
        ring->Radius = (look == nullptr ? 12 : look->Radius) + Margin;
    }
    static void ScrollTo(const UiTransform& node) {
        ScrollView* list = ListOf(node);
        if (list == nullptr) return;
        const Box row(node), shown(*list->GetTransform().AsUi()), all(*list->content->AsUi());
        const int axis = list->IsVertical ? 1 : 0;
        if (row.Low[axis] >= shown.Low[axis] && row.High[axis] <= shown.High[axis]) return;
        const float room = (all.High[axis] - all.Low[axis]) - (shown.High[axis] - shown.Low[axis]);
        if (room <= 0) return;
        const float half = (shown.High[axis] - shown.Low[axis]) * 0.5f;
        const float middle = (row.Low[axis] + row.High[axis]) * 0.5f;
        const float before = axis == 1 ? all.High[1] - middle : middle - all.Low[0];
        list->StopMoving();
        list->SetPosition(1 - std::clamp((before - half) / room, 0.0f, 1.0f));
    }

    Ref<UiTransform> _chosen, _ringed, _used, _opener;
    Vector2 _direction{0}, _place{0}, _lastPlace{0};
    float _nextStep = 0;  // s
    int _pressing = 0;    // frames left
    int _age = 0;         // frames since it opened
    bool _wasBack = false, _wasSubmit = false, _isShown = false, _isMoving = false, _hasPlace = false;
    std::string _bar;           // a node that sideways steps neither enter nor leave
    bool _chooses = true;       // false if the window handles Submit itself
    bool _startsAtMain = true;  // false if the golden button buys something
    DESCRIBED(WindowKeys)
};
DESCRIBE(WindowKeys, _bar, _chooses, _startsAtMain)
const FrameHook s_windows{FramePhase::AfterLateUpdate, &WindowKeys::HearWindows};

}  // namespace
}  // namespace game
