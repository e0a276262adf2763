/*
 * Keeps an event's handlers in a counted list that runs share with it. Changes go through
 * Writable, which makes the list and the life block together for the first handler, and swaps in a
 * copy while a run holds the list. The life block outlives the event as long as a run or
 * subscription holds it, and tells them by Ended that the event is gone.
 */
#include "engine/base/Event.h"

#include <algorithm>

namespace engine {

EventBase::~EventBase() {
    if (_life == nullptr) return;
    _life->Ended = true;
    _life->Release();
    // A run still under way keeps the list and deletes it when it ends.
    if (--_list->Uses == 0) delete _list;
}

void EventBase::Clear() {
    if (HasHandlers()) Writable().Handlers.clear();
}

// A list is never changed while a run walks over it: the event goes on with a copy.
EventBase::List& EventBase::Writable() {
    if (_list == nullptr) {
        _life = new LifeBlock;
        _list = new List;
    } else if (_list->Uses > 1) {
        auto* copy = new List{1, _list->Handlers};
        --_list->Uses;
        _list = copy;
    }
    return *_list;
}

bool EventBase::Contains(const DelegateBase& handler) const {
    return std::find(_list->Handlers.begin(), _list->Handlers.end(), handler) != _list->Handlers.end();
}

void EventBase::AddHandler(DelegateBase&& handler) {
    if (handler) Writable().Handlers.push_back(std::move(handler));
}

void EventBase::RemoveHandler(const DelegateBase& handler) {
    // Checked first so that an unknown handler doesn't cause a copy of the list.
    if (_list == nullptr || !Contains(handler)) return;
    DelegateBase wanted = handler;  // a copy, as it may be in the list itself
    auto& handlers = Writable().Handlers;
    handlers.erase(std::find(handlers.begin(), handlers.end(), wanted));
}

Subscription EventBase::SubscribeHandler(DelegateBase&& handler) {
    if (!handler) return {};
    // Copied before the move, as End later finds the handler by equality.
    DelegateBase kept = handler;
    AddHandler(std::move(handler));
    struct End {
        EventBase* Source;
        LifeBlock* Life;
        DelegateBase Handler;
        End(EventBase* source, LifeBlock* life, DelegateBase handler)
            : Source(source), Life(life), Handler(std::move(handler)) {
            Life->Hold();
        }
        End(End&& other) noexcept
            : Source(other.Source), Life(std::exchange(other.Life, nullptr)), Handler(std::move(other.Handler)) {}
        ~End() {
            if (Life != nullptr) Life->Release();
        }
        void operator()() {
            // Source may be deleted by now, so the life block, which End holds, is asked first.
            if (!Life->Ended) Source->RemoveHandler(Handler);
        }
    };
    return Subscription(End(this, _life, std::move(kept)));
}

}  // namespace engine
