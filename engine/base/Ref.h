#pragma once
#include <concepts>
#include <cstddef>
#include <functional>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Lifetime.h"

namespace engine {

[[noreturn]] void ThrowGone(const std::type_info& type);
[[noreturn]] void ThrowNoLifetime(const std::type_info& type);

/// The block of any object that is a Lifetime, even if given as one of its interfaces.
template <class T> LifeBlock& LifeOf(T* object) {
    if constexpr (std::is_convertible_v<T*, const Lifetime*>) {
        return static_cast<const Lifetime*>(object)->Life();
    } else {
        static_assert(std::is_polymorphic_v<T>, "only a Lifetime, or an interface of one, can be referred to");
        const auto* life = dynamic_cast<const Lifetime*>(object);
        if (life == nullptr) ThrowNoLifetime(typeid(*object));
        return life->Life();
    }
}

/// A reference that is safe to keep and to test: nullptr once the object is gone. Works through interfaces too. Two
/// expired ones are equal only if they held the same object, so it can be a key.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : _object(object), _life(object == nullptr ? nullptr : &LifeOf(object)) {
        if (_life != nullptr) _life->Hold();
    }
    Ref(const Ref& other) : _object(other._object), _life(other._life) {
        if (_life != nullptr) _life->Hold();
    }
    Ref(Ref&& other) noexcept : _object(other._object), _life(other._life) {
        other._object = nullptr;
        other._life = nullptr;
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : _object(other.Get()), _life(_object == nullptr ? nullptr : other._life) {
        if (_life != nullptr) _life->Hold();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(_object, other._object);
        std::swap(_life, other._life);
        return *this;
    }
    ~Ref() {
        if (_life != nullptr) _life->Release();
    }

    T* Get() const { return _life != nullptr && !_life->Ended ? _object : nullptr; }
    /// Throws instead of crashing if the object is gone.
    T* operator->() const {
        T* object = Get();
        if (object == nullptr) ThrowGone(typeid(Ref));
        return object;
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Ref& other) const {
        return _life == other._life || ((_life == nullptr || other._life == nullptr) && Get() == other.Get());
    }
    bool operator==(const T* object) const { return Get() == object; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }
    /// Stays the same after the object is gone.
    std::size_t Hash() const { return std::hash<const void*>{}(_life); }

private:
    template <class U> friend class Ref;
    T* _object = nullptr;
    LifeBlock* _life = nullptr;
};

}  // namespace engine

template <class T> struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& ref) const { return ref.Hash(); }
};
