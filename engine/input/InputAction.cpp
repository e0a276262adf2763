#include "engine/input/InputAction.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Errors.h"
#include "engine/input/InputControls.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"

namespace engine {
namespace {

const std::vector<InputAction*>& All() {
    static const auto& actions = *new std::vector(Assets::LoadAll<InputAction>());
    return actions;
}

bool s_isByGamepad = false;
const ResetHook s_reset{[] { s_isByGamepad = false; }};

const FrameHook s_update{FramePhase::Input, &InputAction::UpdateAll};

}  // namespace

DESCRIBE(InputBinding, Path, Part, Scale, IsSpeed)
DESCRIBE(InputAction, Name, Bindings, Interaction, HoldTime)

InputAction* InputAction::Find(std::string_view name) {
    for (InputAction* action : All()) {
        if (action->Name == name) return action;
    }
    return nullptr;
}

Vector2 InputAction::Value() const {
    Vector2 strongest{0}, directions{0};
    for (const InputBinding& binding : Bindings) {
        Vector2 value = InputControls::Read(binding.Path) * binding.Scale;
        if (binding.IsSpeed) value *= Clock::RealDelta();
        switch (binding.Part) {
            case InputPart::Whole:
                if (glm::dot(value, value) > glm::dot(strongest, strongest)) strongest = value;
                break;
            case InputPart::Up:
                directions.y += value.x;
                break;
            case InputPart::Down:
                directions.y -= value.x;
                break;
            case InputPart::Left:
                directions.x -= value.x;
                break;
            case InputPart::Right:
                directions.x += value.x;
                break;
        }
    }
    float length = glm::length(directions);
    if (length > 1) directions /= length;
    return glm::length(directions) > glm::length(strongest) ? directions : strongest;
}

void InputAction::PlayByGamepad(bool isHeld) { s_isByGamepad = isHeld; }

void InputAction::Play(Vector2 value) const {
    const auto fits = [](const InputBinding& binding) {
        return s_isByGamepad ? binding.Path.starts_with("gamepad/") : binding.Part == InputPart::Whole;
    };
    const auto binding = std::ranges::find_if(Bindings, fits);
    if (binding == Bindings.end()) throw InvalidOperationError("The hands have nothing for " + Name);
    value /= binding->Scale;
    if (binding->IsSpeed) value /= std::max(Clock::RealDelta(), 1e-4f);
    if (s_isByGamepad) value /= std::max(glm::length(value), 1.0f);
    binding->IsSpeed ? InputControls::Flick(binding->Path, value) : InputControls::Write(binding->Path, value);
}

void InputAction::UpdateAll() {
    for (InputAction* action : All()) action->Update();
}

void InputAction::Update() {
    Vector2 value = Value();
    // A tap that began and ended between two frames still counts.
    bool wentDown = false;
    for (const InputBinding& binding : Bindings) wentDown = wentDown || InputControls::WentDown(binding.Path);
    bool isDown = glm::dot(value, value) > 0.25f || (wentDown && !_isPressed);
    if (isDown && !_isPressed) {
        _isPressed = true;
        _isPerformed = Interaction == InputInteraction::None;
        _pressedAt = Clock::RealTime();
        _onStarted(Interaction);
        if (_isPerformed) _onPerformed(Interaction);
    } else if (!isDown && _isPressed) {
        _isPressed = false;
        _onCancelled(Interaction);
    }
    if (_isPressed && !_isPerformed && Clock::RealTime() - _pressedAt >= HoldTime - 1e-4f) {
        _isPerformed = true;
        _onPerformed(Interaction);
    }
}

}  // namespace engine
