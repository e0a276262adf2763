#pragma once
#include <cstddef>
#include <utility>

#include "engine/base/Delegate.h"

namespace game {
using namespace engine;

/// The part of SignalHandler that doesn't depend on the signal, so that a bus can store, compare and drop any of them.
class AnySignalHandler {
public:
    AnySignalHandler() = default;
    explicit operator bool() const { return static_cast<bool>(_callback); }
    bool operator==(const AnySignalHandler& other) const {
        return _takesSignal == other._takesSignal && _callback == other._callback;
    }
    std::size_t Hash() const { return _callback.Hash(); }

protected:
    AnySignalHandler(DelegateBase callback, bool takesSignal)
        : _callback(std::move(callback)), _takesSignal(takesSignal) {}

    DelegateBase _callback;
    bool _takesSignal = false;
};

/// A method or closure that takes the signal, or nothing:  bus->Subscribe<UnitDeathSignal>({this, &Stage::OnDeath});
template <class Signal> class SignalHandler : public AnySignalHandler {
    using Full = Delegate<void(const Signal&)>;
    using Plain = Delegate<void()>;

public:
    SignalHandler() = default;
    SignalHandler(Full callback) : AnySignalHandler(std::move(callback), true) {}
    SignalHandler(Plain callback) : AnySignalHandler(std::move(callback), false) {}
    template <class T, class Base, class Method>
        requires std::is_function_v<Method>
    SignalHandler(T* object, Method Base::*method) : AnySignalHandler(Bind<Method Base::*, Base&>(object, method)) {}
    template <class T, class Closure>
        requires(!std::is_member_pointer_v<Closure>)
    SignalHandler(T* owner, Closure closure) : AnySignalHandler(Bind<Closure&>(owner, std::move(closure))) {}

    /// For adding it to an event; nullptr if it doesn't take the signal.
    const Full* AsDelegate() const { return _takesSignal ? static_cast<const Full*>(&_callback) : nullptr; }
    void operator()(const Signal& signal) const {
        if (_takesSignal) {
            static_cast<const Full&>(_callback)(signal);
        } else {
            static_cast<const Plain&>(_callback)();
        }
    }

private:
    template <class Callable, class... Self, class T, class Callback>
    static AnySignalHandler Bind(T* object, Callback callback) {
        if constexpr (std::is_invocable_v<Callable, Self..., const Signal&>) {
            return SignalHandler(Full(object, std::move(callback)));
        } else {
            return SignalHandler(Plain(object, std::move(callback)));
        }
    }
};

}  // namespace game
