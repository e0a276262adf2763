#include "engine/input/Pointers.h"

#include <SDL.h>

#include <algorithm>

#include "engine/loop/FrameLoop.h"
#include "engine/program/Window.h"

namespace engine {
namespace {

struct State {
    std::vector<Pointer> Now, Next;
    bool Locked = false;
};
State& All() {
    static auto& state = *new State;
    return state;
}

Pointer& Next(int id) {
    auto& next = All().Next;
    auto found = std::find_if(next.begin(), next.end(), [=](const Pointer& pointer) { return pointer.Id == id; });
    if (found != next.end()) return *found;
    Pointer& pointer = next.emplace_back();
    pointer.Id = id;
    return pointer;
}

const FrameHook s_update{FramePhase::Input, &Pointers::Update};
const ResetHook s_reset{[] { All() = {}; }};

}  // namespace

std::span<const Pointer> Pointers::All() { return engine::All().Now; }
const Pointer* Pointers::Primary() {
    const Pointer* mouse = nullptr;
    for (const Pointer& pointer : All()) {
        if (pointer.Id > 0) return &pointer;
        mouse = &pointer;
    }
    return mouse;
}

void Pointers::Press(int id, Vector2 position, PointerButton button) {
    Pointer& pointer = Next(id);
    if (pointer.IsDown) return;  // a second mouse button while the first is down
    pointer.Position = position;
    pointer.Button = button;
    pointer.IsDown = pointer.WentDown = true;
}
void Pointers::Move(int id, Vector2 position) {
    Pointer& pointer = Next(id);
    pointer.Movement += position - pointer.Position;
    pointer.Position = position;
}
void Pointers::Release(int id) {
    Pointer& pointer = Next(id);
    if (!pointer.IsDown) return;
    pointer.IsDown = false;
    pointer.WentUp = true;
}
void Pointers::Turn(Vector2 notches) { Next(0).Scroll += notches; }

bool Pointers::IsLocked() { return engine::All().Locked; }
void Pointers::SetLocked(bool locked) {
    engine::All().Locked = locked;
    if (Window::IsOpen() && !Window::IsHidden()) SDL_SetRelativeMouseMode(locked ? SDL_TRUE : SDL_FALSE);
}

void Pointers::Update() {
    State& state = engine::All();
    state.Now = state.Next;
    std::erase_if(state.Next, [](const Pointer& pointer) { return pointer.Id > 0 && !pointer.IsDown; });
    for (Pointer& pointer : state.Next) {
        pointer.Movement = pointer.Scroll = Vector2{0};
        pointer.WentDown = pointer.WentUp = false;
    }
}

}  // namespace engine
