#pragma once
#include <utility>

#include "engine/base/Event.h"

namespace engine {

template <class T> class IReadOnlyReactiveProperty {
public:
    virtual ~IReadOnlyReactiveProperty() = default;
    virtual const T& Value() const = 0;
    /// Calls the handler at once with the present value, then whenever it changes; setting an equal value doesn't
    /// notify.
    [[nodiscard]] virtual Subscription Subscribe(Delegate<void(const T&)> handler) = 0;
    [[nodiscard]] virtual Subscription SubscribeToChanges(Delegate<void(const T&)> handler) = 0;
};

template <class T> class ReactiveProperty : public IReadOnlyReactiveProperty<T> {
public:
    ReactiveProperty() = default;
    explicit ReactiveProperty(T value) : _value(std::move(value)) {}
    const T& Value() const override { return _value; }
    void SetValue(T value) {
        if (!(_value == value)) SetAndNotify(std::move(value));
    }
    /// A handler may set it again: then all handlers get the newer value at once, and the rest never see the older one.
    void SetAndNotify(T value) {
        _value = std::move(value);
        ++_turn;
        T told = _value;  // a handler may also end this property
        _changed.CallWhileNew(_turn, told);
    }
    Subscription Subscribe(Delegate<void(const T&)> handler) override {
        Subscription subscription = _changed.Subscribe(handler);
        T told = _value;
        handler(told);
        return subscription;
    }
    Subscription SubscribeToChanges(Delegate<void(const T&)> handler) override { return _changed.Subscribe(handler); }

private:
    T _value{};
    std::uint32_t _turn = 0;
    Event<const T&> _changed;
};

}  // namespace engine
