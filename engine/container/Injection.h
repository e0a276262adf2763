#pragma once
#include <concepts>
#include <cstddef>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/container/ServiceKey.h"

// How services reach a constructor, or a public method `Construct`. Parameters are pointers to registered services,
// std::vector<I*> (all of an interface, in registration order), Lazy<T>, IObjectResolver*, or values given with With.

namespace engine {

class IObjectResolver;
class Registration;
struct Type;
template <class T> class Lazy;

void* FindService(IObjectResolver& resolver, ServiceKey key);  // throws if it isn't registered
void FindServices(IObjectResolver& resolver, ServiceKey key, void* list, void (*add)(void* list, void* service));
void* FindGiven(Registration* registration, ServiceKey key);  // nullptr if it wasn't given with With
[[noreturn]] void ThrowNotGiven(ServiceKey key);

template <class T> struct ServiceArgument {
    static T Find(IObjectResolver&) { ThrowNotGiven(KeyOf<T>()); }
};
template <class T>
    requires(!std::is_scalar_v<T> && !std::is_void_v<T>)
struct ServiceArgument<T*> {
    static T* Find(IObjectResolver& resolver) { return static_cast<T*>(FindService(resolver, KeyOf<T>())); }
};
template <class T> struct ServiceArgument<std::vector<T*>> {
    static std::vector<T*> Find(IObjectResolver& resolver) {
        std::vector<T*> services;
        FindServices(resolver, KeyOf<T>(), &services, [](void* list, void* service) {
            static_cast<std::vector<T*>*>(list)->push_back(static_cast<T*>(service));
        });
        return services;
    }
};
template <class T> struct ServiceArgument<Lazy<T>> {
    static Lazy<T> Find(IObjectResolver& resolver) { return Lazy<T>(resolver); }
};

/// Converts to any parameter of Self's constructor, except a copy constructor's.
template <class Self> struct AnyArgument {
    IObjectResolver& Resolver;
    Registration* For;
    template <class T>
        requires(!std::is_base_of_v<T, Self>)
    operator T() const {
        if (For != nullptr) {
            if (void* given = FindGiven(For, KeyOf<T>())) return *static_cast<T*>(given);
        }
        return ServiceArgument<T>::Find(Resolver);
    }
};

constexpr int MostArguments = 48;
template <class Self, std::size_t> using AnyArgumentAt = AnyArgument<Self>;
template <class T, std::size_t... I> constexpr bool TakesArguments(std::index_sequence<I...>) {
    return std::is_constructible_v<T, AnyArgumentAt<T, I>...>;
}
/// The number of parameters of its shortest public constructor; -1: none that can be filled.
template <class T, int Count = 0> constexpr int ConstructorArguments() {
    if constexpr (TakesArguments<T>(std::make_index_sequence<Count>{})) {
        return Count;
    } else if constexpr (Count == MostArguments) {
        return -1;
    } else {
        return ConstructorArguments<T, Count + 1>();
    }
}

/// Makes a new one and resolves its constructor's parameters.
template <class T> T* MakeInjected(IObjectResolver& resolver, Registration* registration) {
    constexpr int count = ConstructorArguments<T>();
    static_assert(count >= 0,
                  "The container can't make this class: it needs a public constructor that takes pointers, "
                  "std::vector<I*>, Lazy<T>, or values given with With");
    if constexpr (count >= 0) {
        return [&]<std::size_t... I>(std::index_sequence<I...>) {
            return new T(AnyArgumentAt<T, I>{resolver, registration}...);
        }(std::make_index_sequence<count>{});
    }
}

struct HasConstruct {
    void Construct();
};
template <class T> struct ConstructProbe : T, HasConstruct {};
/// Whether it has any member of that name, even a private or overloaded one: then the name is ambiguous in the probe.
template <class T> constexpr bool NamesConstruct() {
    if constexpr (std::is_final_v<T>) {
        return requires { &T::Construct; };
    } else {
        return !requires { &ConstructProbe<T>::Construct; };
    }
}

template <class Method> struct ConstructCall;
template <class Class, class Result, class... Args> struct ConstructCall<Result (Class::*)(Args...)> {
    static void Run(Class& object, IObjectResolver& resolver) {
        [[maybe_unused]] AnyArgument<void> any{resolver, nullptr};
        object.Construct(static_cast<std::remove_cvref_t<Args>>(any)...);
    }
};

using Injector = void (*)(IObjectResolver& resolver, void* object);
/// Calls T's public Construct with its services; nullptr if it has none, or if T has `static constexpr bool Injected =
/// false`. The object is passed as the address of its Known part, a base of T.
template <class T, class Known = T> constexpr Injector InjectorOf() {
    if constexpr (requires { requires !T::Injected; }) {
        return nullptr;
    } else if constexpr (!NamesConstruct<T>()) {
        return nullptr;
    } else {
        constexpr bool callable = requires { &T::Construct; };
        static_assert(callable, "Construct must be public and not overloaded, else it would not be called");
        if constexpr (callable) {
            return [](IObjectResolver& resolver, void* object) {
                ConstructCall<decltype(&T::Construct)>::Run(*static_cast<T*>(static_cast<Known*>(object)), resolver);
            };
        } else {
            return nullptr;
        }
    }
}

/// The injector of an authored object whose class is only known by its description.
Injector InjectorOf(const Type& type);

}  // namespace engine
