#pragma once
#include "engine/container/Injection.h"

namespace engine {

/// A service that is resolved on first use: breaks cycles.
template <class T> class Lazy {
public:
    explicit Lazy(IObjectResolver& resolver) : _resolver(&resolver) {}
    explicit Lazy(T* service) : _service(service) {}  // for a service made by hand

    T* Get() const {
        if (_service == nullptr) _service = static_cast<T*>(FindService(*_resolver, KeyOf<T>()));
        return _service;
    }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }

private:
    IObjectResolver* _resolver = nullptr;
    mutable T* _service = nullptr;
};

}  // namespace engine
