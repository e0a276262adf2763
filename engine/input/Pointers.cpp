/*
 * Gathers pointer events as they arrive and hands them out one frame at a time. Press, Move,
 * Release and Turn change only the list Next; Update, hooked to the input phase, copies it to Now,
 * which All and Primary read, so readers see the same picture for the whole frame. The same shared
 * state holds the lock and the number of open questions. IsLocked combines them with the current
 * device, and Catch passes a change on to SDL.
 */
#include "engine/input/Pointers.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/input/InputControls.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Window.h"

namespace engine {
namespace {

struct State {
    std::vector<Pointer> Now, Next;
    bool Locked = false;
    bool Caught = false;           // by the window system
    int Questions = 0;             // windows waiting for an answer
    bool WasJustAnswered = false;  // the last one closed in this frame
};
State& All() {
    // Allocated once and never destroyed, so code that runs during exit can still use it.
    static auto& state = *new State;
    return state;
}

// Finds the entry of this id or appends a new one. The reference points into a vector, so it holds
// only until another id is added.
Pointer& Next(int id) {
    auto& next = All().Next;
    auto found = std::find_if(next.begin(), next.end(), [=](const Pointer& pointer) { return pointer.Id == id; });
    if (found != next.end()) return *found;
    Pointer& pointer = next.emplace_back();
    pointer.Id = id;
    return pointer;
}

void Catch() {
    const bool isLocked = Pointers::IsLocked();
    // Remembers the last answer, so SDL is called only when the lock really changes.
    if (std::exchange(All().Caught, isLocked) == isLocked) return;
    if (Window::IsOpen() && !Window::IsHidden()) SDL_SetRelativeMouseMode(isLocked ? SDL_TRUE : SDL_FALSE);
}

const FrameHook s_update{FramePhase::Input, &Pointers::Update};
const FrameHook s_forget{FramePhase::EndOfFrame, [] { All().WasJustAnswered = false; }};
const ResetHook s_reset{[] { All() = {}; }};

}  // namespace

std::span<const Pointer> Pointers::All() { return engine::All().Now; }
const Pointer* Pointers::Primary() {
    const Pointer* mouse = nullptr;
    for (const Pointer& pointer : All()) {
        // A finger wins at once, while the mouse is only remembered. Ids below 0 are passed over,
        // so the result can be null.
        if (pointer.Id > 0) return &pointer;
        if (pointer.Id == 0) mouse = &pointer;
    }
    return mouse;
}

void Pointers::Press(int id, Vector2 position, PointerButton button) {
    if (id >= 0) InputControls::SetDevice(id > 0 ? InputDevice::Finger : InputDevice::Keyboard);
    Pointer& pointer = Next(id);
    if (pointer.IsDown) return;  // a second mouse button while the first is down
    pointer.Position = position;
    pointer.Button = button;
    pointer.IsDown = pointer.WentDown = true;
}
void Pointers::Move(int id, Vector2 position) {
    if (id == 0) InputControls::SetDevice(InputDevice::Keyboard);
    Pointer& pointer = Next(id);
    // Adds up all moves of a frame: from x = 10 to 13 and then to 18 gives 3 + 5 = 8.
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

bool Pointers::IsLocked() {
    const State& state = engine::All();
    return state.Locked && state.Questions == 0 && InputControls::Device() != InputDevice::Finger;
}
void Pointers::SetLocked(bool locked) {
    engine::All().Locked = locked;
    Catch();
}
void Pointers::WaitForAnswer(bool waits) {
    int& questions = engine::All().Questions;
    // After a reset, the count stays at 0 when an old window closes. At -1 it would swallow the
    // next opening, as -1 + 1 = 0.
    questions = std::max(0, questions + (waits ? 1 : -1));  // a window may outlive a reset
    engine::All().WasJustAnswered = !waits;
    Catch();
}
/// Also true for the rest of the frame in which a window closed: the press that closed it mustn't reach anything else.
bool Pointers::IsAnswerWanted() { return engine::All().Questions > 0 || engine::All().WasJustAnswered; }

void Pointers::Update() {
    Catch();  // the device may have changed
    State& state = engine::All();
    // Copied before the cleanup below, so a finger lifted in this frame is still seen once, with
    // its WentUp.
    state.Now = state.Next;
    // The mouse stays in the list without a button down, since its position is still needed for
    // the next movement.
    std::erase_if(state.Next, [](const Pointer& pointer) { return pointer.Id != 0 && !pointer.IsDown; });
    for (Pointer& pointer : state.Next) {
        pointer.Movement = pointer.Scroll = Vector2{0};
        pointer.WentDown = pointer.WentUp = false;
    }
}

}  // namespace engine
