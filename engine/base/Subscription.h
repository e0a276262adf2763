#pragma once
#include <concepts>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

/// Ends the subscription when destroyed; does nothing if the source is already gone. Can be moved.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    template <class End>
        requires(std::is_invocable_v<End&> && !std::is_same_v<std::remove_cvref_t<End>, Subscription>)
    explicit Subscription(End end) : _step(new StepOf<End>(std::move(end))) {}
    Subscription(Subscription&& other) noexcept : _step(std::exchange(other._step, nullptr)) {}
    Subscription& operator=(Subscription&& other) noexcept {
        if (this != &other) {
            End();
            _step = std::exchange(other._step, nullptr);
        }
        return *this;
    }
    ~Subscription() { End(); }

    void End() {
        if (Step* step = std::exchange(_step, nullptr)) {
            step->Run();
            delete step;
        }
    }

private:
    struct Step {
        virtual ~Step() = default;
        virtual void Run() = 0;
    };
    template <class F> struct StepOf final : Step {
        explicit StepOf(F&& body) : Body(std::move(body)) {}
        void Run() override { Body(); }
        F Body;
    };
    Step* _step = nullptr;
};

class Subscriptions {
public:
    void Add(Subscription subscription) { _items.push_back(std::move(subscription)); }
    /// In the order they were added.
    void Clear() {
        auto items = std::move(_items);
        _items.clear();
        for (Subscription& item : items) item.End();
    }
    ~Subscriptions() { Clear(); }
    Subscriptions() = default;
    Subscriptions(Subscriptions&&) = default;
    Subscriptions& operator=(Subscriptions&& other) noexcept {
        Clear();
        _items = std::move(other._items);
        return *this;
    }

private:
    std::vector<Subscription> _items;
};

}  // namespace engine
