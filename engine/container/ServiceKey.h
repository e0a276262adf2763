#pragma once
#include <string>
#include <type_traits>

namespace engine {

/// Identifies a class or interface to the container. Unlike typeid, works with types that are only declared.
struct ServiceType {
    const char* Signature;
};
using ServiceKey = const ServiceType*;

template <class T> constexpr const char* SignatureOf() { return __PRETTY_FUNCTION__; }
template <class T> inline constexpr ServiceType ServiceTypeOf{SignatureOf<T>()};
template <class T> constexpr ServiceKey KeyOf() { return &ServiceTypeOf<std::remove_cv_t<T>>; }

std::string NameOf(ServiceKey key);  // "game::IWeatherService"

}  // namespace engine
