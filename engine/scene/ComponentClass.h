#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/container/Injection.h"
#include "engine/scene/Component.h"

namespace engine {

enum ComponentHook : std::uint8_t { HookUpdate = 1, HookFixedUpdate = 2, HookLateUpdate = 4 };

/// Information on a component's class: one record, shared by all of its objects.
struct ComponentClass {
    ComponentClass(const std::type_info& info, Component* (*make)(), Injector construct, std::uint8_t hooks)
        : Info(info), Make(make), Construct(construct), Hooks(hooks) {}

    std::string Name() const;  // short
    /// Casts the component to a class or interface that it may have; nullptr if it doesn't. Remembers the offset.
    void* As(Component& component, ServiceKey face, void* (*cast)(Component& component)) const;

    const std::type_info& Info;
    Component* (*Make)();
    Injector Construct;  // nullptr: nothing to inject
    std::uint8_t Hooks;  // the ones it overrides: the others cost nothing

private:
    struct Face {
        ServiceKey Key;
        std::ptrdiff_t Offset;  // Absent: it has no such type
    };
    mutable std::vector<Face> _faces;
};

template <class T> struct HookProbe : T {
    using Hook = void (Component::*)();
    static constexpr std::uint8_t Overridden =
        (std::is_same_v<decltype(&HookProbe::OnUpdate), Hook> ? 0 : HookUpdate) |
        (std::is_same_v<decltype(&HookProbe::OnFixedUpdate), Hook> ? 0 : HookFixedUpdate) |
        (std::is_same_v<decltype(&HookProbe::OnLateUpdate), Hook> ? 0 : HookLateUpdate);
};

/// A public frame hook might belong to an interface that has an operation of the same name, which would then also run
/// every frame.
template <class T> constexpr bool HasPublicHook = requires(T& component) {
    component.OnUpdate();
} || requires(T& component) { component.OnFixedUpdate(); } || requires(T& component) { component.OnLateUpdate(); };

template <class T> const ComponentClass& ComponentClassOf() {
    static_assert(std::is_base_of_v<Component, T>);
    static_assert(!HasPublicHook<T>, "Hooks of a frame are protected; an interface's operation needs another name");
    static const ComponentClass record{typeid(T), []() -> Component* { return new T(); }, InjectorOf<T, Component>(),
                                       HookProbe<T>::Overridden};
    return record;
}

/// For the type descriptions, which find it by the argument's namespace and so needn't know about components.
template <class T>
    requires(std::is_base_of_v<Component, T> && !std::is_same_v<Component, T> && !std::is_abstract_v<T>)
const void* ComponentRecordOf(T*) {
    return &ComponentClassOf<T>();
}

}  // namespace engine
