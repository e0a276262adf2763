#pragma once
#include <type_traits>

#include "engine/container/ContainerBuilder.h"
#include "engine/container/EntryPoints.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

template <class Wanted, class... Interfaces> constexpr bool IsListed(InterfaceList<Interfaces...>) {
    return (... || [] {
        if constexpr (std::is_same_v<Wanted, Interfaces>) return true;
        if constexpr (requires { typename Interfaces::Extended; }) {
            return IsListed<Wanted>(typename Interfaces::Extended{});
        }
        return false;
    }());
}
/// The container only calls services through interfaces that they list.
template <class T, class... EntryPoints> constexpr bool IsCalled() {
    return (... && (!std::is_base_of_v<EntryPoints, T> || IsListed<EntryPoints>(typename T::Implemented{})));
}

/// Used by installers to fill the container. Each binding has one instance, which lives as long as the container.
class LifetimeScopeBuilder {
public:
    explicit LifetimeScopeBuilder(ContainerBuilder& builder) : _builder(builder) {}

    template <class T> RegistrationOf<T>& Bind() { return _builder.Register<T>().AsSelf(); }
    template <class Interface, class Concrete> RegistrationOf<Concrete>& Bind() {
        return _builder.Register<Concrete>().template As<Interface>();
    }
    template <class T> RegistrationOf<T>& Bind(T* instance) { return _builder.RegisterInstance<T>(instance).AsSelf(); }
    template <class T> RegistrationOf<T>& BindInterfacesTo() {
        static_assert(IsCalled<T, INeedInitialize, IInitializable, IStartable, IAsyncStartable, ITickable,
                               ILateTickable, IFixedTickable, IDisposable>(),
                      "An interface of this service extends one that the container calls: write it as "
                      "class IService : public Extends<INeedInitialize>");
        return _builder.Register<T>().AsInterfaces();
    }
    template <class T> RegistrationOf<T>& BindInterfacesTo(T* instance) {
        return _builder.RegisterInstance<T>(instance).AsInterfaces();
    }
    template <class T> RegistrationOf<T>& BindInterfacesAndSelfTo() {
        return _builder.Register<T>().AsInterfaces().AsSelf();
    }
    /// Copied from the template by the time the container is built; survives scene loads.
    template <class T> RegistrationOf<T>& BindComponentInNewGameObject(const T& source) {
        return _builder.RegisterCopy<T>(source).AsSelf();
    }
    ContainerBuilder& Builder() { return _builder; }

private:
    ContainerBuilder& _builder;
};

}  // namespace game
