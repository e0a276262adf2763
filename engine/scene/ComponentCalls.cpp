/*
 * Keeps the lists of switched-on components and calls their frame hooks. Component::TurnOnOrOff
 * calls Enter and Leave; a component that hasn't started waits in New until StartNew passes it on
 * to the lists its class needs. A component knows its place in each list, so leaving writes a
 * nullptr there instead of searching, and Tidy closes the gaps later.
 */
#include "engine/scene/ComponentCalls.h"

#include <utility>

#include "engine/loop/FrameLoop.h"

namespace engine {

ComponentCalls::Calls& ComponentCalls::Of(List list) {
    static auto& lists = *new std::array<Calls, 4>;  // components may still be removed while the program exits
    return lists[list];
}

// An error in the component Flicker of the object "Lamp" is logged under "Lamp.Flicker".
void ComponentCalls::Report(const Component& component) {
    Log::Exception(std::current_exception(), component.Object().Name() + "." + component.Class().Name());
}

void ComponentCalls::Add(List list, Component& component) {
    Calls& calls = Of(list);
    component._places[list] = static_cast<int>(calls.Items.size());
    calls.Items.push_back(&component);
}

void ComponentCalls::Enter(Component& component) {
    if (!component._isStarted) {
        Add(New, component);
        return;
    }
    // Hooks is a set of bits: 5 is HookUpdate and HookLateUpdate, so the component joins Updated
    // and LateUpdated but not FixedUpdated.
    std::uint8_t hooks = component.Class().Hooks;
    if (hooks & HookUpdate) Add(Updated, component);
    if (hooks & HookFixedUpdate) Add(FixedUpdated, component);
    if (hooks & HookLateUpdate) Add(LateUpdated, component);
}

void ComponentCalls::Leave(Component& component) {
    for (List list : {New, Updated, FixedUpdated, LateUpdated}) {
        int place = std::exchange(component._places[list], -1);
        if (place < 0) continue;
        Calls& calls = Of(list);
        calls.Items[static_cast<std::size_t>(place)] = nullptr;
        // Tidies once more than half of the places are gaps: of 10, the sixth removal does it.
        // During CallAll it has to wait, since shifting the items would make the walk skip some.
        if (++calls.Gaps * 2 > static_cast<int>(calls.Items.size()) && !calls.IsWalked) Tidy(list);
    }
}

void ComponentCalls::Tidy(List list) {
    Calls& calls = Of(list);
    if (std::exchange(calls.Gaps, 0) == 0) return;
    std::erase(calls.Items, nullptr);
    // Erasing keeps the order but shifts the items, so the stored places have to be written anew,
    // or Leave would clear another component's entry.
    for (std::size_t i = 0; i < calls.Items.size(); ++i) calls.Items[i]->_places[list] = static_cast<int>(i);
}

// Components made in a start hook are started in the same frame.
void ComponentCalls::StartNew() {
    Calls& calls = Of(New);
    for (std::size_t i = 0; i < calls.Items.size(); ++i) {
        Component* component = calls.Items[i];
        if (component == nullptr) continue;
        calls.Items[i] = nullptr;
        component->_places[New] = -1;
        // Set before Enter, which would otherwise put the component back into New.
        component->_isStarted = true;
        // Comes before OnStart, so that a component which disables itself there is taken out of
        // the lists again.
        Enter(*component);
        Guard(*component, [=] { component->OnStart(); });
    }
    calls.Items.clear();
    calls.Gaps = 0;
}

// A component added during the walk is called from the next frame on. Aligned, because thousands are called in each
// frame: if the loop spans two cache lines of the processor it takes a fifth longer.
[[gnu::aligned(64)]] void ComponentCalls::CallAll(List list, void (Component::*hook)()) {
    Calls& calls = Of(list);
    calls.IsWalked = true;
    // Goes by index, because a hook may add components and make the vector reallocate.
    for (std::size_t i = 0, count = calls.Items.size(); i < count; ++i) {
        Component* component = calls.Items[i];
        if (component != nullptr) Guard(*component, [=] { (component->*hook)(); });
    }
    calls.IsWalked = false;
    // Makes up for what Leave put off, and closes even a single gap.
    Tidy(list);
}

// A pointer to a virtual method still calls the override of the component's own class.
void ComponentCalls::UpdateAll() { CallAll(Updated, &Component::OnUpdate); }
void ComponentCalls::FixedUpdateAll() { CallAll(FixedUpdated, &Component::OnFixedUpdate); }
void ComponentCalls::LateUpdateAll() { CallAll(LateUpdated, &Component::OnLateUpdate); }

namespace {

const FrameHook s_start{FramePhase::FirstFrame, &ComponentCalls::StartNew};
const FrameHook s_update{FramePhase::Update, &ComponentCalls::UpdateAll};
const FrameHook s_fixedUpdate{FramePhase::FixedUpdate, &ComponentCalls::FixedUpdateAll};
const FrameHook s_lateUpdate{FramePhase::LateUpdate, &ComponentCalls::LateUpdateAll};

}  // namespace

}  // namespace engine
