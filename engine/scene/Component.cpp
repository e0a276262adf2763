/*
 * Carries components from construction to release. SceneObject::Add makes one through its class
 * record; from then on TurnOnOrOff compares the object's state and the component's own flag with
 * the last known state, runs the hooks and moves the component into or out of the frame's lists.
 * Destroy only marks it, while Free switches it off, reports the end and releases the memory.
 */
#include "engine/scene/Component.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/base/TypeName.h"
#include "engine/scene/ComponentCalls.h"
#include "engine/scene/Identity.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// ---- its class

std::string ComponentClass::Name() const {
    // Searching backwards from the first '<' ignores colons in template arguments:
    // "a::Pool<b::Unit>" gives "Pool<b::Unit>".
    std::string name = NameOf(Info);
    auto colon = name.find_last_of(':', name.find('<'));
    return colon == std::string::npos ? name : name.substr(colon + 1);
}

// A base has the same offset in all objects of one class, so the cast is needed only once per
// face. Absence is remembered too, as PTRDIFF_MIN, because 0 is a valid offset.
void* ComponentClass::As(Component& component, ServiceKey face, void* (*cast)(Component&)) const {
    constexpr std::ptrdiff_t absent = PTRDIFF_MIN;
    char* start = reinterpret_cast<char*>(&component);
    for (const Face& known : _faces) {
        if (known.Key == face) return known.Offset == absent ? nullptr : start + known.Offset;
    }
    void* found = cast(component);
    _faces.push_back({face, found == nullptr ? absent : static_cast<char*>(found) - start});
    return found;
}

// ---- the component

// The object whose component is being made right now, so that the constructor can already ask for it.
namespace {
struct Making {
    SceneObject* Object = nullptr;
    const ComponentClass* Class = nullptr;
} s_making;
}  // namespace

Component::Component() : _object(s_making.Object), _class(s_making.Class), _id(NewIdentity()) {
    if (_object == nullptr) throw InvalidOperationError("Components are made by SceneObject::Add");
    _transform = &_object->GetTransform();
    // Cleared at once, so that a component made with plain new in a derived constructor throws
    // instead of joining this object.
    s_making = {};
}
Component::~Component() = default;

Component* SceneObject::Add(const ComponentClass& kind) {
    s_making = {this, &kind};
    Component* component = kind.Make();
    s_making = {};
    // Listed before it is switched on, so that its first hooks already find it on the object.
    _components.push_back(component);
    if (_isOn) component->TurnOnOrOff();
    return component;
}

void Component::SetEnabled(bool enabled) {
    if (_isEnabled == enabled) return;
    _isEnabled = enabled;
    TurnOnOrOff();
}

void Component::TurnOnOrOff() {
    if (_object->_isOn && !std::exchange(_isCreated, true)) {
        ComponentCalls::Guard(*this, [this] { OnCreated(); });
    }
    // Worked out after OnCreated, which may have called SetEnabled. A disabled component on an
    // active object is created but not enabled.
    bool on = _object->_isOn && _isEnabled;
    if (on == _isOn) return;
    // Set before the hooks run: OnEnabled can already start routines, and OnDisabled no longer
    // can.
    _isOn = on;
    if (on) {
        ComponentCalls::Enter(*this);
        ComponentCalls::Guard(*this, [this] { OnEnabled(); });
    } else {
        ComponentCalls::Leave(*this);
        StopRoutines();
        ComponentCalls::Guard(*this, [this] { OnDisabled(); });
    }
}

Routine Component::StartRoutine(Routine routine) {
    if (!_isOn) {
        throw InvalidOperationError("A routine can't start on \"" + _object->Name() + "\": " + _class->Name() +
                                    " is off");
    }
    struct Host final : Lifetime {};
    if (_routines == nullptr) _routines = {new Host, [](Lifetime* host) { delete static_cast<Host*>(host); }};
    routine.Start(*_routines);
    return routine;
}
void Component::StopRoutines() {
    if (_routines != nullptr) _routines->EndTasks();
}

void Component::Inject(IObjectResolver& resolver) {
    if (_class->Construct != nullptr) _class->Construct(resolver, this);
}

void Component::Destroy() {
    if (std::exchange(_isDoomed, true)) return;
    SceneObject::Doom(*this);
}

/// Ends the component's life at once; its memory is freed later.
void Component::Free() {
    // Taking the usual way off puts OnDisabled before OnDestroyed and clears the pointers in the
    // frame's lists.
    SetEnabled(false);
    if (_isCreated) ComponentCalls::Guard(*this, [this] { OnDestroyed(); });
    std::erase(_object->_components, this);
    EndLife();
    FreeLater(this, [](void* component) { delete static_cast<Component*>(component); });
}

}  // namespace engine
