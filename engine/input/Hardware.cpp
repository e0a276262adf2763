// Turns events of the keyboard, mouse, gamepads and touch screen into controls and pointers.
#include <SDL.h>

#include <algorithm>
#include <cctype>
#include <string>
#include <unordered_map>

#include "engine/input/ControlSigns.h"
#include "engine/input/InputControls.h"
#include "engine/input/Pointers.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Window.h"
#include "engine/ui/DebugPanel.h"

namespace engine {
namespace {

class Hardware : public Lifetime {
public:
    void Listen() {
        if (_isListening) return;
        _isListening = true;
        if (SDL_HasScreenKeyboardSupport()) InputControls::SetDevice(InputDevice::Finger);
        Window::OnEvent().Add({this, &Hardware::OnEvent});
    }

private:
    static Vector2 Place(float x, float y) { return {x, static_cast<float>(Window::Height()) - y}; }

    void OnEvent(const SDL_Event& event) {
        if (DebugPanel::Takes(event)) return;
        switch (event.type) {
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (event.key.repeat == 0)
                    InputControls::Write(KeyPath(event.key.keysym.scancode), event.type == SDL_KEYDOWN);
                break;
            case SDL_KEYMAPCHANGED:
                ControlSigns::OnChanged()();
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.which != SDL_TOUCH_MOUSEID) OnMouseButton(event.button);
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.which == SDL_TOUCH_MOUSEID) break;
                if (Pointers::IsLocked()) {
                    InputControls::Write("mouse/delta", Vector2{event.motion.xrel, -event.motion.yrel});
                } else {
                    Pointers::Move(0, Place(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
                }
                break;
            case SDL_MOUSEWHEEL:
                Pointers::Turn(Vector2{event.wheel.x, event.wheel.y});
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                OnFinger(event.tfinger, event.type);
                break;
            case SDL_CONTROLLERDEVICEADDED:
                SDL_GameControllerOpen(event.cdevice.which);
                break;
            case SDL_CONTROLLERBUTTONDOWN:
            case SDL_CONTROLLERBUTTONUP: {
                const char* name = ButtonName(event.cbutton.button);
                if (name != nullptr) {
                    InputControls::Write("gamepad/" + std::string(name), event.type == SDL_CONTROLLERBUTTONDOWN);
                }
                break;
            }
            case SDL_CONTROLLERAXISMOTION:
                OnAxis(event.caxis.axis, static_cast<float>(event.caxis.value) / 32767);
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) InputControls::ReleaseAll();
                break;
            default:
                break;
        }
    }

    void OnMouseButton(const SDL_MouseButtonEvent& event) {
        struct Known {
            const char* Path;
            PointerButton Button;
        };
        const Known known = event.button == SDL_BUTTON_LEFT    ? Known{"mouse/left", PointerButton::Left}
                            : event.button == SDL_BUTTON_RIGHT ? Known{"mouse/right", PointerButton::Right}
                                                               : Known{"mouse/middle", PointerButton::Middle};
        const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
        // A free mouse acts as a finger on the windows; the buttons of a locked one are a weapon's. The middle button
        // switches between the two.
        if (Pointers::IsLocked() || !isDown || event.button == SDL_BUTTON_MIDDLE)
            InputControls::Write(known.Path, isDown);
        // The pointer stays down until the button that pressed it is released, even if the mouse gets locked meanwhile.
        if (isDown ? Pointers::IsLocked() || _holding != 0 : event.button != _holding) return;
        _holding = isDown ? event.button : 0;
        if (isDown) {
            Pointers::Press(0, Place(static_cast<float>(event.x), static_cast<float>(event.y)), known.Button);
        } else {
            Pointers::Release(0);
        }
    }

    static std::string KeyPath(SDL_Scancode code) {
        if (code == SDL_SCANCODE_AC_BACK) return "screen/Back";  // a phone's own button: its player has no keyboard
        std::string name = SDL_GetScancodeName(code);
        std::erase(name, ' ');
        std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
        return "keyboard/" + name;
    }

    static const char* ButtonName(int button) {
        switch (button) {
            case SDL_CONTROLLER_BUTTON_A:
                return "south";
            case SDL_CONTROLLER_BUTTON_B:
                return "east";
            case SDL_CONTROLLER_BUTTON_X:
                return "west";
            case SDL_CONTROLLER_BUTTON_Y:
                return "north";
            case SDL_CONTROLLER_BUTTON_BACK:
                return "select";
            case SDL_CONTROLLER_BUTTON_START:
                return "start";
            case SDL_CONTROLLER_BUTTON_LEFTSTICK:
                return "leftStickPress";
            case SDL_CONTROLLER_BUTTON_RIGHTSTICK:
                return "rightStickPress";
            case SDL_CONTROLLER_BUTTON_LEFTSHOULDER:
                return "leftShoulder";
            case SDL_CONTROLLER_BUTTON_RIGHTSHOULDER:
                return "rightShoulder";
            case SDL_CONTROLLER_BUTTON_DPAD_UP:
                return "up";
            case SDL_CONTROLLER_BUTTON_DPAD_DOWN:
                return "down";
            case SDL_CONTROLLER_BUTTON_DPAD_LEFT:
                return "left";
            case SDL_CONTROLLER_BUTTON_DPAD_RIGHT:
                return "right";
            default:
                return nullptr;
        }
    }

    void OnAxis(int axis, float value) {
        constexpr float DeadZone = 0.15f;
        if (axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT || axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT) {
            InputControls::Write(
                axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT ? "gamepad/leftTrigger" : "gamepad/rightTrigger", value);
            return;
        }
        bool isLeft = axis == SDL_CONTROLLER_AXIS_LEFTX || axis == SDL_CONTROLLER_AXIS_LEFTY;
        bool isX = axis == SDL_CONTROLLER_AXIS_LEFTX || axis == SDL_CONTROLLER_AXIS_RIGHTX;
        Vector2& stick = isLeft ? _leftStick : _rightStick;
        (isX ? stick.x : stick.y) = isX ? value : -value;
        float length = std::sqrt(stick.x * stick.x + stick.y * stick.y);
        float strength = std::clamp((length - DeadZone) / (1 - DeadZone), 0.0f, 1.0f);
        InputControls::Write(isLeft ? "gamepad/leftStick" : "gamepad/rightStick",
                             length > 0 ? stick / length * strength : Vector2{0});
    }

    void OnFinger(const SDL_TouchFingerEvent& finger, Uint32 type) {
        Vector2 place{finger.x * static_cast<float>(Window::Width()),
                      (1 - finger.y) * static_cast<float>(Window::Height())};
        if (type == SDL_FINGERDOWN) {
            int id = 1;
            while (std::any_of(_fingers.begin(), _fingers.end(), [=](const auto& known) { return known.second == id; }))
                ++id;
            _fingers[finger.fingerId] = id;
            Pointers::Press(id, place);
            return;
        }
        auto known = _fingers.find(finger.fingerId);
        if (known == _fingers.end()) return;
        Pointers::Move(known->second, place);
        if (type != SDL_FINGERUP) return;
        Pointers::Release(known->second);
        _fingers.erase(known);
    }

    bool _isListening = false;
    int _holding = 0;  // the mouse button that holds the pointer down; 0: none
    Vector2 _leftStick{0}, _rightStick{0};
    std::unordered_map<SDL_FingerID, int> _fingers;
};

// Starts listening before the first events arrive.
const FrameHook s_listen{FramePhase::Start, [] {
                             static auto& hardware = *new Hardware;
                             hardware.Listen();
                         }};

}  // namespace
}  // namespace engine
