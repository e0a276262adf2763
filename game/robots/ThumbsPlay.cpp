// Two thumbs on a phone, for play scripts. The left one pushes the stick or steers; the right one presses everything
// else, and turns the view as it moves. They do everything through the screen that scripts otherwise do with keys.
#include <algorithm>
#include <cmath>
#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/input/PlayHand.h"
#include "engine/input/Pointers.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/UiTree.h"
#include "game/ui/controls/RotationJoystick.h"
#include "game/ui/controls/ScreenButton.h"

namespace game {
namespace {

float PixelsIn(float millimetres) { return millimetres / 25.4f * RotationJoystick::GetDPI(); }
Vector2 MiddleOf(const UiTransform& widget) { return Vector2(widget.ToWorld({widget.LocalRect().Centre(), 0})); }

/// A thumb covers some millimetres, and the screen may sense it anywhere within them.
class Thumb {
public:
    Thumb(int finger, float width) : _finger(finger), _width(width) {}

    bool IsOn(std::string_view what) const { return _isDown && _on == what; }
    bool IsDown() const { return _isDown; }
    bool IsFree() const { return !_isDown && Clock::RealTime() > _since + Travel; }
    float Since() const { return Clock::RealTime() - _since; }  // s since it touched or left the screen
    Vector2 Landed() const { return _landed; }
    Vector2 At() const { return _at; }

    void Land(std::string on, Vector2 place) {
        _on = std::move(on);
        _at = _landed = place + Random::InsideUnitCircle() * PixelsIn(_width / 2);
        Pointers::Press(_finger, _at);
        Change(true);
    }
    void MoveTo(Vector2 place) {
        constexpr float Fastest = 300;  // mm/s
        const Vector2 way = place - _at;
        const float most = PixelsIn(Fastest) / 60;
        _at += Length(way) > most ? Normalized(way) * most : way;
        Pointers::Move(_finger, _at);
    }
    void Lift() {
        if (!_isDown) return;
        Pointers::Release(_finger);
        Change(false);
    }

private:
    static constexpr float Travel = 0.08f;  // s from one place to the next

    void Change(bool isDown) {
        _isDown = isDown;
        _since = Clock::RealTime();
    }

    int _finger;
    float _width;  // mm
    std::string _on;
    Vector2 _at{0}, _landed{0};  // pixels
    bool _isDown = false;
    float _since = -1;
};

/// Actions whose button has another name, or is in a window that a key would close; the first visible one counts.
const std::multimap<std::string, std::string, std::less<>> Buttons{
    {"Brake", "breakPanel"},
    {"Back", "Advertisement/closeButton"},
    {"Submit", "restartObjects/action"},
    {"Submit", "selectObjects/action"},
    {"Submit", "continueObjects/action"},
    {"Submit", "retryButton"},
    {"Submit", "skipDialogButton"},
    {"Accelerate", "forwardPanel"},
    {"Reverse", "reversePanel"},
    {"Left", "leftPanel"},
    {"Right", "rightPanel"},
};
bool IsTouchable(const UiTransform& widget) {
    const UiTransform* hit = UiTree::Hit(MiddleOf(widget));
    return hit != nullptr && (hit->IsBelow(widget) || widget.IsBelow(*hit));
}
/// The portrait of another hero of the team.
UiTransform* OtherHero() {
    std::vector<UiTransform*> others;
    for (int i = 1;; ++i) {
        const std::string member = "memberListParent:" + std::to_string(i);
        if (UiTree::Find(member) == nullptr) break;
        const UiTransform* sign = UiTree::Find(member + "/selectedIndicators");
        if (sign != nullptr && !sign->Object().IsActive()) others.push_back(UiTree::Find(member + "/selectButton"));
    }
    return others.empty() ? nullptr : Random::OneOf(others);
}
UiTransform* ButtonFor(const std::string& action) {
    if (action == "NextHero") return OtherHero();
    const auto [first, last] = Buttons.equal_range(action);
    for (auto each = first; each != last; ++each) {
        UiTransform* button = UiTree::Find(each->second, false);
        if (button != nullptr && IsTouchable(*button)) return button;
    }
    for (const ScreenButton* button : Scene::FindAll<ScreenButton>()) {
        UiTransform* place = button->Object().GetUiTransform();
        if (button->ControlPath() == "screen/" + action && IsTouchable(*place)) return place;
    }
    return nullptr;
}

class TwoThumbs : public PlayHand {
public:
    TwoThumbs(float delay, float width) : _delay(delay), _left(LeftFinger, width), _right(RightFinger, width) {}

    void Hold(const std::string& action, bool isDown) override {
        const InputAction* known = InputAction::Find(action);
        if (known == nullptr || !known->Bindings.front().Path.starts_with("screen/")) {
            return PlayHand::Hold(action, isDown);  // a key for developers
        }
        if (std::exchange(_told[action], isDown) != isDown)
            _presses.push_back({Clock::RealTime() + _delay, action, isDown});
    }
    void Push(Vector2 stick) override { _pushes.push_back({Clock::RealTime() + _delay, stick}); }
    void Turn(Vector2 movement) override { _turn += movement; }
    float Delay() const override { return _delay; }

    void Play() {
        for (; !_presses.empty() && _presses.front().Due <= Clock::RealTime(); _presses.pop_front())
            Do(_presses.front());
        for (; !_pushes.empty() && _pushes.front().Due <= Clock::RealTime(); _pushes.pop_front())
            _stick = _pushes.front().Stick;
        const bool drives = UiTree::Find("forwardPanel", false) != nullptr;
        drives ? Steer() : Walk();
        Press(drives);
        _turn = Vector2{0};
    }

private:
    static constexpr int LeftFinger = 21, RightFinger = 22;
    static constexpr float Shortest = 0.05f;  // s that a thumb touches at least

    struct ButtonChange {
        float Due;  // real time
        std::string Action;
        bool IsDown;
    };
    struct StickChange {
        float Due;  // real time
        Vector2 Stick;
    };

    void Do(const ButtonChange& event) {
        std::erase(_held, event.Action);
        if (!event.IsDown) return;
        _held.push_back(event.Action);
        _tapped = event.Action;
    }

    // ---- left

    void Walk() {
        if (_stick == Vector2{0}) return _left.Lift();
        const UiTransform* base = UiTree::Find("FloatingJoystick/background", false);
        if (!_left.IsOn("stick")) {
            if (_left.IsDown()) return _left.Lift();
            if (base != nullptr && _left.IsFree()) _left.Land("stick", MiddleOf(*base));
            return;
        }
        constexpr float Reach = 125;  // canvas units
        const float unit = static_cast<float>(Screen::Height()) / 1080;
        _left.MoveTo(_left.Landed() + _stick * (Reach * unit));
    }
    /// An arrow steers fully or not at all, so the thumb taps it often enough to match the stick.
    void Steer() {
        constexpr float Enough = 0.05f;  // s of full steering
        _owed = std::clamp(_owed + (_stick.x - _steering) / 60, -2 * Enough, 2 * Enough);
        if (std::abs(_owed) > Enough) _steering = _owed > 0 ? 1.0f : -1.0f;
        if (_owed * _steering < 0) _steering = 0;
        if (_steering == 0) return _left.Lift();
        const std::string arrow = _steering > 0 ? "Right" : "Left";
        if (_left.IsOn(arrow)) return;
        _left.Lift();
        const UiTransform* button = _left.IsFree() ? ButtonFor(arrow) : nullptr;
        if (button != nullptr) _left.Land(arrow, MiddleOf(*button));
    }

    // ---- right

    std::string Wanted(bool drives) const {
        if (!_tapped.empty()) return _tapped;
        if (!_held.empty()) return _held.back();
        if (!drives) return "";
        return _stick.y > 0.1f ? "Accelerate" : _stick.y < -0.3f ? "Reverse" : "";
    }
    void Press(bool drives) {
        const std::string wanted = Wanted(drives);
        if (_turn != Vector2{0}) _turnedAt = Clock::RealTime();
        if (!wanted.empty()) _wantedAt = Clock::RealTime();
        if (wanted.empty() && IsTracking()) return Drag();
        if (wanted.empty()) return Look();
        if (_right.IsOn(wanted)) {
            if (_right.Since() > Shortest) _tapped.clear();
            return Drag();
        }
        if (_right.IsDown()) return _right.Lift();
        if (!_right.IsFree()) return;
        if (const UiTransform* button = ButtonFor(wanted)) return _right.Land(wanted, MiddleOf(*button));
        _tapped.clear();  // there is no such button now
    }
    /// While aiming, he keeps firing if the crosshair leaves the target for a moment.
    bool IsTracking() const {
        constexpr float Moment = 0.4f;  // s
        return _right.IsOn("Attack") && _turnedAt == Clock::RealTime() && Clock::RealTime() < _wantedAt + Moment;
    }
    void Look() {
        constexpr float Rest = 0.3f;  // s without a movement
        if (!_right.IsOn("picture")) {
            if (_right.IsDown()) return _right.Lift();
            if (_turn == Vector2{0} || !_right.IsFree()) return;
            const Vector2 size{Screen::Width(), Screen::Height()};
            return _right.Land("picture", size * Vector2{0.64f, 0.5f});
        }
        if (Clock::RealTime() > _turnedAt + Rest) return _right.Lift();
        Drag();
    }
    /// The view follows a few frames later, so each step only goes half of the remaining distance.
    void Drag() {
        constexpr float Calm = 0.5f;
        const float edge = PixelsIn(2);
        const auto areas = Scene::FindAll<RotationJoystick>();
        if (areas.empty()) return;
        const Vector2 goal = _right.At() + _turn * Calm / areas.front()->OffsetOf({1, 1});
        const Vector2 end{static_cast<float>(Screen::Width()) - edge, static_cast<float>(Screen::Height()) - edge};
        const Vector2 inside{std::clamp(goal.x, edge, end.x), std::clamp(goal.y, edge, end.y)};
        if (inside != goal) return _right.Lift();  // at the edge of the screen: start again
        _right.MoveTo(goal);
    }

    float _delay;
    Thumb _left, _right;
    std::map<std::string, bool> _told;
    std::deque<ButtonChange> _presses;
    std::deque<StickChange> _pushes;
    std::vector<std::string> _held;  // latest last
    std::string _tapped;             // still to be pressed, however briefly
    Vector2 _stick{0}, _turn{0};
    float _turnedAt = -1, _wantedAt = -1;  // real time of the last turn and the last button
    float _steering = 0, _owed = 0;
};

Task<> PlayOn(std::unique_ptr<TwoThumbs> thumbs) {
    PlayHand::Use(thumbs.get());
    for (;; co_await EndOfFrame{}) thumbs->Play();
}
Task<> TakePhone(ScriptArguments arguments) {
    InputControls::SetDevice(InputDevice::Finger);
    PlayOn(std::make_unique<TwoThumbs>(arguments.Number(0, 0.2f), arguments.Number(1, 9))).Forget();
    co_return;
}
const ScriptStep s_thumbs{
    "thumbs", "[SECONDS MILLIMETRES]",
    "the player uses two thumbs on a phone from now on, SECONDS late (0.2) and MILLIMETRES wide (9)", &TakePhone};

}  // namespace
}  // namespace game
