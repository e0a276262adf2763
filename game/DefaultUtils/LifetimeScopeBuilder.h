#pragma once
#include "engine/container/ContainerBuilder.h"

namespace game {
using namespace engine;

/// The installers' words for the container. What is bound lives as long as the container, once.
class LifetimeScopeBuilder {
public:
    explicit LifetimeScopeBuilder(ContainerBuilder& builder) : _builder(builder) {}

    template <class T> RegistrationOf<T>& Bind() { return _builder.Register<T>().AsSelf(); }
    template <class Interface, class Concrete> RegistrationOf<Concrete>& Bind() {
        return _builder.Register<Concrete>().template As<Interface>();
    }
    template <class T> RegistrationOf<T>& Bind(T* instance) { return _builder.RegisterInstance<T>(instance).AsSelf(); }
    template <class T> RegistrationOf<T>& BindInterfacesTo() { return _builder.Register<T>().AsInterfaces(); }
    template <class T> RegistrationOf<T>& BindInterfacesTo(T* instance) {
        return _builder.RegisterInstance<T>(instance).AsInterfaces();
    }
    template <class T> RegistrationOf<T>& BindInterfacesAndSelfTo() {
        return _builder.Register<T>().AsInterfaces().AsSelf();
    }
    /// Copied from the template at the latest when the container is built; survives scene loads.
    template <class T> RegistrationOf<T>& BindComponentInNewGameObject(const T& source) {
        return _builder.RegisterCopy<T>(source).AsSelf();
    }
    ContainerBuilder& Builder() { return _builder; }

private:
    ContainerBuilder& _builder;
};

}  // namespace game
