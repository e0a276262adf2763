#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <span>
#include <utility>
#include <vector>

namespace engine {

/// A map that keeps the order of first insertion. Adding and removing move the entries, so don't keep pointers to them.
template <class Key, class Value> class OrderedMap {
public:
    using Entry = std::pair<const Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries) (*this)[entry.first] = entry.second;
    }
    OrderedMap(const OrderedMap&) = default;
    OrderedMap(OrderedMap&&) noexcept = default;
    OrderedMap& operator=(const OrderedMap& other) {
        if (this != &other) *this = OrderedMap(other);
        return *this;
    }
    OrderedMap& operator=(OrderedMap&& other) noexcept {
        _entries.swap(other._entries);
        _slots.swap(other._slots);
        return *this;
    }

    Value* Find(const Key& key) {
        std::size_t at = IndexOf(key);
        return at == None ? nullptr : &_entries[at].second;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(const Key& key) const { return IndexOf(key) != None; }
    Value& operator[](const Key& key) {
        std::size_t at = IndexOf(key);
        if (at != None) return _entries[at].second;
        _entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::forward_as_tuple());
        if (_entries.size() > FewEntries) {
            if (_entries.size() * 2 > _slots.size()) {
                Index();
            } else {
                Place(_entries.size() - 1);
            }
        }
        return _entries.back().second;
    }
    bool Remove(const Key& key) {
        std::size_t at = IndexOf(key);
        if (at == None) return false;
        // Keys are const, so the entries after it are rebuilt in their new places.
        for (std::size_t i = at; i + 1 < _entries.size(); ++i) {
            std::destroy_at(&_entries[i]);
            std::construct_at(&_entries[i], std::move(const_cast<Key&>(_entries[i + 1].first)),
                              std::move(_entries[i + 1].second));
        }
        _entries.pop_back();
        Index();
        return true;
    }
    void Clear() {
        _entries.clear();
        _slots.clear();
    }
    std::size_t Count() const { return _entries.size(); }
    bool IsEmpty() const { return _entries.empty(); }
    std::span<Entry> Items() { return _entries; }
    std::span<const Entry> Items() const { return _entries; }

private:
    static constexpr std::size_t None = ~std::size_t{0};
    static constexpr std::size_t FewEntries = 8;  // up to this many a plain search is faster than an index

    std::size_t IndexOf(const Key& key) const {
        if (_slots.empty()) {
            for (std::size_t i = 0; i < _entries.size(); ++i) {
                if (_entries[i].first == key) return i;
            }
            return None;
        }
        for (std::size_t slot = Slot(key);; slot = (slot + 1) & (_slots.size() - 1)) {
            if (_slots[slot] == 0) return None;
            if (_entries[_slots[slot] - 1].first == key) return _slots[slot] - 1;
        }
    }
    std::size_t Slot(const Key& key) const {
        return (std::hash<Key>{}(key)*0x9E3779B97F4A7C15u >> 20) & (_slots.size() - 1);
    }
    void Place(std::size_t entry) {
        std::size_t slot = Slot(_entries[entry].first);
        while (_slots[slot] != 0) slot = (slot + 1) & (_slots.size() - 1);
        _slots[slot] = static_cast<std::uint32_t>(entry + 1);
    }
    void Index() {
        _slots.clear();
        if (_entries.size() <= FewEntries) return;
        std::size_t size = 32;
        while (size < _entries.size() * 4) size *= 2;
        _slots.resize(size);
        for (std::size_t i = 0; i < _entries.size(); ++i) Place(i);
    }

    std::vector<Entry> _entries;
    std::vector<std::uint32_t> _slots;  // entry's index + 1, 0 = free; empty for few entries
};

}  // namespace engine
