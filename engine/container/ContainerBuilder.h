#pragma once
#include <functional>
#include <memory>

#include "engine/base/Errors.h"

namespace engine {

class IObjectResolver;
class Registration;  // what does not depend on the type

/// Casts only. A component or asset registered by its interfaces says using Implemented = InterfaceList<ICameraManager>;
template <class T> class RegistrationOf {
public:
    RegistrationOf& AsSelf() { Unwritten("RegistrationOf::AsSelf"); }
    RegistrationOf& AsInterfaces()
        requires requires { typename T::Implemented; }
    {
        Unwritten("RegistrationOf::AsInterfaces");
    }
    template <class Interface> RegistrationOf& As() { Unwritten("RegistrationOf::As"); }
    template <class Argument> RegistrationOf& With(Argument) { Unwritten("RegistrationOf::With"); }  // kept by value
    RegistrationOf& PerScope() { Unwritten("RegistrationOf::PerScope"); }  // one for each container scope
private:
    Registration* _registration = nullptr;
};

class ContainerBuilder {
public:
    template <class T> RegistrationOf<T>& Register() { Unwritten("ContainerBuilder::Register"); }
    /// Given: never freed by the container. Its Construct runs right after the build, before any Initialize.
    template <class T> RegistrationOf<T>& RegisterInstance(T*) { Unwritten("ContainerBuilder::RegisterInstance"); }
    /// Copied from this template at the latest right after the build; injected, then activated; survives scene loads.
    template <class T> RegistrationOf<T>& RegisterCopy(const T&) { Unwritten("ContainerBuilder::RegisterCopy"); }
    void OnBuilt(std::function<void(IObjectResolver&)> call);
    std::unique_ptr<IObjectResolver> Build(IObjectResolver* parent = nullptr);
};

}  // namespace engine
