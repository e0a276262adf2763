#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <new>

#include "engine/container/ObjectResolver.h"
#include "engine/container/Registration.h"

namespace engine {

class Component;

/// Copies the source's object, injects the copy and activates it; it survives scene loads.
Component* CopyForContainer(IObjectResolver& resolver, const Component& source);
void InjectComponent(IObjectResolver& resolver, Component& component);

class ContainerBuilder {
public:
    template <class T> RegistrationOf<T>& Register() {
        Registration& registration = Add(KeyOf<T>());
        registration.Class = &ServiceClassOf<T>;
        return HandleOf<T>(registration);
    }
    /// An existing object, never freed by the container. Its Construct runs right after the build, before any
    /// Initialize.
    template <class T> RegistrationOf<T>& RegisterInstance(T* instance) {
        static_assert(!std::is_const_v<T>, "services are handed out as pointers to what may change");
        Registration& registration = AddGiven(KeyOf<T>(), instance);
        if constexpr (std::is_base_of_v<Component, T>) {  // its actual class may be a derived one
            registration.Construct = [](IObjectResolver& resolver, void* component) {
                InjectComponent(resolver, *static_cast<T*>(component));
            };
        } else if constexpr (std::is_class_v<T>) {
            registration.Construct = InjectorOf<T>();
        }
        return HandleOf<T>(registration);
    }
    /// Copied from this template right after the build at the latest; injected, then activated; survives scene loads.
    template <class T> RegistrationOf<T>& RegisterCopy(const T& source) {
        auto copy = [](IObjectResolver& resolver, const void* component) -> void* {
            return static_cast<T*>(CopyForContainer(resolver, *static_cast<const Component*>(component)));
        };
        return HandleOf<T>(AddCopy(KeyOf<T>(), static_cast<const Component*>(&source), copy));
    }
    /// Called after the build, in order with given and copied objects; before any Initialize.
    void OnBuilt(std::function<void(IObjectResolver&)> call);
    /// Makes and initialises services registered as IInitializable; the frame loop calls the other entry points. The
    /// parent must outlive it.
    std::unique_ptr<IObjectResolver> Build(IObjectResolver* parent = nullptr);

    struct BuildStep {
        Registration* Resolve;
        std::function<void(IObjectResolver&)> Call;
    };

private:
    Registration& Add(ServiceKey self);
    Registration& AddGiven(ServiceKey self, void* instance);
    Registration& AddCopy(ServiceKey self, const void* source, Registration::Copier copy);
    template <class T> static RegistrationOf<T>& HandleOf(Registration& registration) {
        static_assert(sizeof(RegistrationOf<T>) == sizeof(registration.Handle));
        return *new (&registration.Handle) RegistrationOf<T>(registration);
    }

    std::deque<Registration> _registrations;
    std::vector<BuildStep> _steps;
};

}  // namespace engine
