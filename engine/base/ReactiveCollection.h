#pragma once
#include <algorithm>
#include <cstddef>
#include <span>
#include <utility>
#include <vector>

#include "engine/base/Event.h"

namespace engine {

template <class T> class IReadOnlyReactiveCollection {
public:
    virtual ~IReadOnlyReactiveCollection() = default;
    virtual std::span<const T> Items() const = 0;
    virtual Event<std::size_t, const T&>& OnAdd() = 0;     // index, item
    virtual Event<std::size_t, const T&>& OnRemove() = 0;  // the item lives until all handlers have run
};

template <class T> class ReactiveCollection : public IReadOnlyReactiveCollection<T> {
public:
    std::span<const T> Items() const override { return _items; }
    Event<std::size_t, const T&>& OnAdd() override { return _onAdd; }
    Event<std::size_t, const T&>& OnRemove() override { return _onRemove; }

    void Add(T item) {
        T told = item;
        _items.push_back(std::move(item));
        _onAdd(_items.size() - 1, told);
    }
    void RemoveAt(std::size_t index) {
        T removed = std::move(_items.at(index));
        _items.erase(_items.begin() + static_cast<std::ptrdiff_t>(index));
        _onRemove(index, removed);
    }
    bool Remove(const T& item) {
        auto found = std::find(_items.begin(), _items.end(), item);
        if (found == _items.end()) return false;
        RemoveAt(static_cast<std::size_t>(found - _items.begin()));
        return true;
    }

private:
    std::vector<T> _items;
    Event<std::size_t, const T&> _onAdd;
    Event<std::size_t, const T&> _onRemove;
};

}  // namespace engine
