#pragma once
#include <cstddef>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Subscription.h"

namespace engine {

/// The part of an event that doesn't depend on its arguments.
class EventBase {
public:
    bool HasHandlers() const { return _list != nullptr && !_list->Handlers.empty(); }
    void Clear();

protected:
    struct List {
        std::uint32_t Uses = 1;
        std::vector<DelegateBase> Handlers;
    };
    /// One run over the handlers as they were when it began.
    class Run {
    public:
        explicit Run(const EventBase& event) : _event(event), _list(event._list), _life(event._life) {
            ++_list->Uses;
            _life->Hold();
        }
        ~Run() {
            if (--_list->Uses == 0) delete _list;
            _life->Release();
        }
        Run(const Run&) = delete;
        Run& operator=(const Run&) = delete;
        std::size_t Count() const { return _list->Handlers.size(); }
        /// nullptr if it has been removed since.
        const DelegateBase* At(std::size_t index) const {
            const DelegateBase& handler = _list->Handlers[index];
            return _life->Ended || _event._list == _list || _event.Contains(handler) ? &handler : nullptr;
        }
        bool HasEnded() const { return _life->Ended; }

    private:
        const EventBase& _event;
        List* _list;
        LifeBlock* _life;
    };

    EventBase() = default;
    EventBase(const EventBase&) {}  // a copied record starts without listeners
    EventBase& operator=(const EventBase&) { return *this; }
    ~EventBase();

    void AddHandler(DelegateBase&& handler);
    void RemoveHandler(const DelegateBase& handler);
    Subscription SubscribeHandler(DelegateBase&& handler);

private:
    bool Contains(const DelegateBase& handler) const;
    List& Writable();

    List* _list = nullptr;
    LifeBlock* _life = nullptr;  // made with the first handler
};

/// event.Add({this, &Stage::OnUnitDead});   event(unit);
template <class... Args> class Event : public EventBase {
public:
    using Handler = Delegate<void(Args...)>;
    void Add(Handler handler) { AddHandler(std::move(handler)); }    // added twice, called twice
    void Remove(const Handler& handler) { RemoveHandler(handler); }  // the first equal one; an unknown one is ignored
    [[nodiscard]] Subscription Subscribe(Handler handler) { return SubscribeHandler(std::move(handler)); }

    /// Calls the handlers in the order added, over the list as it was. A handler removed meanwhile isn't called, unless
    /// an equal one is subscribed when its turn comes. If the event dies during the call, the rest are still called.
    void operator()(Args... args) const {
        if (!HasHandlers()) return;
        Run run(*this);
        for (std::size_t i = 0, count = run.Count(); i < count; ++i) {
            if (const DelegateBase* handler = run.At(i)) static_cast<const Handler&>(*handler)(args...);
        }
    }

    /// The same for news that can go stale: once a handler has moved `turn` on, the rest have already heard something
    /// newer. `turn` lives as long as the event.
    void CallWhileNew(const std::uint32_t& turn, Args... args) const {
        if (!HasHandlers()) return;
        Run run(*this);
        const std::uint32_t begun = turn;
        for (std::size_t i = 0, count = run.Count(); i < count && (run.HasEnded() || turn == begun); ++i) {
            if (const DelegateBase* handler = run.At(i)) static_cast<const Handler&>(*handler)(args...);
        }
    }
};

}  // namespace engine
