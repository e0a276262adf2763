#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <type_traits>
#include <utility>

#include "engine/base/Lifetime.h"
#include "engine/base/Ref.h"

namespace engine {

/// The common base of all Delegates, whatever their signature, so events can keep, compare and drop them in one place.
class DelegateBase {
public:
    DelegateBase() = default;
    DelegateBase(const DelegateBase& other) { Copy(other); }
    DelegateBase(DelegateBase&& other) noexcept { Take(other); }
    DelegateBase& operator=(const DelegateBase& other) {
        if (this != &other) {
            DelegateBase old(std::move(*this));
            Copy(other);
        }
        return *this;
    }
    DelegateBase& operator=(DelegateBase&& other) noexcept {
        if (this != &other) {
            DelegateBase old(std::move(*this));
            Take(other);
        }
        return *this;
    }
    ~DelegateBase() {
        if (_life != nullptr) _life->Release();
        if (_closure != nullptr) _closure->Release();
    }

    explicit operator bool() const { return _call != nullptr; }
    /// A delegate of a deleted object never equals one of a new object at the same address.
    bool operator==(const DelegateBase& other) const {
        return _call == other._call && _target == other._target && _life == other._life &&
               _method[0] == other._method[0] && _method[1] == other._method[1];
    }
    std::size_t Hash() const {
        auto hash = reinterpret_cast<std::uintptr_t>(_target) * 31 + _method[0];
        return (hash * 31 + reinterpret_cast<std::uintptr_t>(_call)) * 0x9E3779B97F4A7C15u >> 7;
    }

protected:
    struct Closure {
        std::uint32_t Uses = 1;
        void (*Free)(Closure*) = nullptr;
        void Release() {
            if (--Uses == 0) Free(this);
        }
    };
    template <class F> struct ClosureOf : Closure {
        explicit ClosureOf(F&& body) : Body(std::move(body)) {
            Free = [](Closure* self) { delete static_cast<ClosureOf*>(self); };
        }
        F Body;
    };
    /// Keeps a closure while it runs: it may drop its own delegate.
    struct Running {
        explicit Running(Closure* closure) : Held(closure) { ++Held->Uses; }
        ~Running() { Held->Release(); }
        Running(const Running&) = delete;
        Running& operator=(const Running&) = delete;
        Closure* Held;
    };
    using AnyCall = void (*)();

    bool IsSilent() const { return _call == nullptr || (_life != nullptr && _life->Ended); }

    AnyCall _call = nullptr;
    void* _target = nullptr;  // the object as its method's class knows it, a closure, or a free function
    std::uintptr_t _method[2] = {0, 0};
    LifeBlock* _life = nullptr;
    Closure* _closure = nullptr;

private:
    void Copy(const DelegateBase& other) {
        std::memcpy(static_cast<void*>(this), static_cast<const void*>(&other), sizeof(DelegateBase));
        if (_life != nullptr) _life->Hold();
        if (_closure != nullptr) ++_closure->Uses;
    }
    void Take(DelegateBase& other) noexcept {
        std::memcpy(static_cast<void*>(this), static_cast<const void*>(&other), sizeof(DelegateBase));
        other._call = nullptr;
        other._target = nullptr;
        other._method[0] = other._method[1] = 0;
        other._life = nullptr;
        other._closure = nullptr;
    }
};

/// A callback that can be compared: equal when object and method are equal; a closure equals only its own copies. A
/// closure with captures needs the object it belongs to. Once that object is gone, a call does nothing and returns
/// Result{}.
template <class Signature> class Delegate;
template <class Result, class... Args> class Delegate<Result(Args...)> : public DelegateBase {
public:
    Delegate() = default;
    Delegate(std::nullptr_t) {}
    Delegate(Result (*function)(Args...)) {
        if (function == nullptr) return;
        _target = reinterpret_cast<void*>(function);
        SetCall([](const Delegate& self, Args... args) -> Result {
            return reinterpret_cast<Result (*)(Args...)>(self._target)(std::forward<Args>(args)...);
        });
    }
    template <class T, class Base, class Method>
        requires std::is_function_v<Method>
    Delegate(T* object, Method Base::*method) {
        BindMethod<Base>(object, method);
    }
    template <class T, class Base>  // picks the right overload
    Delegate(T* object, Result (Base::*method)(Args...)) {
        BindMethod<Base>(object, method);
    }
    template <class T, class F>
        requires(std::is_invocable_r_v<Result, F&, Args...> && !std::is_member_pointer_v<F>)
    Delegate(T* owner, F closure) {
        _life = &LifeOf(owner);
        _life->Hold();
        _closure = new ClosureOf<F>(std::move(closure));
        _target = _closure;
        SetCall([](const Delegate& self, Args... args) -> Result {
            Running running(self._closure);
            return static_cast<Result>(static_cast<ClosureOf<F>*>(running.Held)->Body(std::forward<Args>(args)...));
        });
    }
    template <class F>
        requires(std::is_empty_v<F> && std::is_invocable_r_v<Result, F&, Args...>)
    Delegate(F) {
        SetCall([](const Delegate&, Args... args) -> Result {
            F closure{};
            return static_cast<Result>(closure(std::forward<Args>(args)...));
        });
    }

    Result operator()(Args... args) const {
        if (IsSilent()) return Result();
        return reinterpret_cast<Call>(_call)(*this, std::forward<Args>(args)...);
    }

private:
    using Call = Result (*)(const Delegate&, Args...);

    void SetCall(Call call) { _call = reinterpret_cast<AnyCall>(call); }

    // Depends only on the method's class, never on the pointer's static type: otherwise a derived class couldn't remove
    // a handler that its base added.
    template <class Base, class Method> static Result CallMethod(const Delegate& self, Args... args) {
        Method bound;
        std::memcpy(&bound, self._method, sizeof(bound));
        return static_cast<Result>((static_cast<Base*>(self._target)->*bound)(std::forward<Args>(args)...));
    }
    template <class Base, class Method, class T> void BindMethod(T* object, Method method) {
        static_assert(sizeof(method) <= sizeof(_method));
        _life = &LifeOf(object);
        _life->Hold();
        Base* target = object;
        _target = target;
        std::memcpy(_method, &method, sizeof(method));
        SetCall(&CallMethod<Base, Method>);
    }
};

}  // namespace engine

template <class Signature> struct std::hash<engine::Delegate<Signature>> {
    std::size_t operator()(const engine::Delegate<Signature>& delegate) const { return delegate.Hash(); }
};
