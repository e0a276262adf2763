#pragma once
#include <initializer_list>
#include <span>
#include <type_traits>
#include <vector>

#include "engine/base/Lifetime.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/container/Injection.h"

namespace engine {

/// A type under which a service is known, and the cast from its class to it.
struct ServiceFace {
    ServiceKey Key;
    void* (*Cast)(void* object);
};
template <class T, class Interface> inline constexpr ServiceFace FaceOf{
    KeyOf<Interface>(), [](void* object) -> void* { return static_cast<Interface*>(static_cast<T*>(object)); }};

/// Everything the container needs to know about a class; one constant for each.
struct ServiceClass {
    ServiceKey Self;
    void* (*Make)(IObjectResolver& resolver, Registration* registration);
    void (*EndLife)(void* object);
    void (*Free)(void* object);
    IDisposable* (*AsDisposable)(void* object);
};

template <class T> constexpr ServiceClass DescribeService() {
    ServiceClass service{KeyOf<T>(), nullptr, nullptr, nullptr, nullptr};
    service.Make = [](IObjectResolver& resolver, Registration* registration) -> void* {
        return MakeInjected<T>(resolver, registration);
    };
    if constexpr (std::is_base_of_v<Lifetime, T>) {
        service.EndLife = [](void* object) { static_cast<T*>(object)->EndLife(); };
    }
    service.Free = [](void* object) { delete static_cast<T*>(object); };
    if constexpr (std::is_base_of_v<IDisposable, T>) {
        service.AsDisposable = [](void* object) -> IDisposable* { return static_cast<T*>(object); };
    }
    return service;
}
template <class T> inline constexpr ServiceClass ServiceClassOf = DescribeService<T>();

/// One line of an installer: a service made or given, the types it is known as, and its constructor's arguments besides
/// services.
class Registration {
public:
    using Copier = void* (*)(IObjectResolver& resolver, const void* source);
    struct Argument {
        ServiceKey Key;
        void* Value;
        void (*Free)(void* value);
        bool Used = false;
    };

    Registration() = default;
    Registration(const Registration&) = delete;
    Registration& operator=(const Registration&) = delete;
    ~Registration();

    ServiceKey Self = nullptr;
    const ServiceClass* Class = nullptr;  // for objects that the container makes itself
    void* Instance = nullptr;             // made or given
    Injector Construct = nullptr;         // for given objects
    const void* Source = nullptr;         // for copies
    Copier Copy = nullptr;
    std::vector<ServiceFace> Faces;
    std::vector<Argument> Arguments;
    int Order = 0;
    bool IsPerScope = false;
    bool IsBeingMade = false;

    void* Handle = nullptr;  // space for the typed handle that the installer sees
};

// Walk the lists of interfaces, and the lists of those they extend.
template <class T, class Interface> void AddFaces(Registration& registration);
template <class T, class... Interfaces> void AddListedFaces(Registration& registration, InterfaceList<Interfaces...>) {
    (AddFaces<T, Interfaces>(registration), ...);
}
void AddFace(Registration& registration, const ServiceFace& face);  // once each
template <class T, class Interface> void AddFaces(Registration& registration) {
    AddFace(registration, FaceOf<T, Interface>);
    if constexpr (requires { typename Interface::Extended; }) {
        AddListedFaces<T>(registration, typename Interface::Extended{});
    }
}

/// Only casts. A component or asset registered by its interfaces declares using Implemented =
/// InterfaceList<ICameraManager>;
template <class T> class RegistrationOf {
public:
    explicit RegistrationOf(Registration& registration) : _registration(&registration) {}
    RegistrationOf& AsSelf() {
        AddFace(*_registration, FaceOf<T, T>);
        return *this;
    }
    /// Only this makes it an entry point.
    RegistrationOf& AsInterfaces()
        requires requires { typename T::Implemented; }
    {
        AddListedFaces<T>(*_registration, typename T::Implemented{});
        return *this;
    }
    template <class Interface> RegistrationOf& As() {
        AddFace(*_registration, FaceOf<T, Interface>);
        return *this;
    }
    /// For a constructor parameter of exactly this type; kept by value.
    template <class Argument> RegistrationOf& With(Argument argument) {
        _registration->Arguments.push_back({KeyOf<Argument>(), new Argument(std::move(argument)),
                                            [](void* value) { delete static_cast<Argument*>(value); }});
        return *this;
    }
    /// Each container scope makes its own.
    RegistrationOf& PerScope() {
        _registration->IsPerScope = true;
        return *this;
    }

private:
    Registration* _registration = nullptr;
};

}  // namespace engine
