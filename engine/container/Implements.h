#pragma once
#include "engine/base/Lifetime.h"

namespace engine {

template <class... Interfaces> struct InterfaceList {};

/// An interface that extends others: struct IPerformanceService : Extends<INeedInitialize> { … };
template <class... Bases> struct Extends : public virtual Bases... {
    using Extended = InterfaceList<Bases...>;
};

/// A service: class WeatherService final : public Implements<IWeatherService, INeedInitialize>
/// Its constructor is public and takes pointers, std::vector<I*> (all of an interface, in registration order) or
/// Lazy<T>.
template <class... Interfaces> class Implements : public Lifetime, public virtual Interfaces... {
public:
    using Implemented = InterfaceList<Interfaces...>;  // extended interfaces are found through them
};

template <class First, class Second> struct JoinLists;
template <class... A, class... B> struct JoinLists<InterfaceList<A...>, InterfaceList<B...>> {
    using List = InterfaceList<A..., B...>;
};

/// A service whose base is a service too:
/// class ShopViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize>
template <class Base, class... Interfaces> class AlsoImplements : public Base, public virtual Interfaces... {
public:
    using Base::Base;
    using Implemented = typename JoinLists<typename Base::Implemented, InterfaceList<Interfaces...>>::List;
};

}  // namespace engine
