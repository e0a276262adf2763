#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "game/planner/state/WorldKey.h"
#include "game/planner/state/WorldValue.h"

namespace game {

class WorldState;
struct ReturnWorldState {
    void operator()(WorldState* state) const;
};
/// Goes back to its pool when nobody holds it any more.
using PooledState = std::unique_ptr<WorldState, ReturnWorldState>;

/// Facts and their values: what an agent knows, what an action needs and changes, what a goal asks for. Walked in the
/// order in which they were written; a fact that was taken out leaves its place to the next new one.
class WorldState {
public:
    struct Entry {
        WorldKey Key;
        WorldValue Value;
        bool IsTaken = true;  // for the state itself
    };
    class Iterator {
    public:
        Iterator(const Entry* at, const Entry* end) : _at(at), _end(end) { SkipHoles(); }
        const Entry& operator*() const { return *_at; }
        Iterator& operator++() {
            ++_at;
            SkipHoles();
            return *this;
        }
        bool operator!=(const Iterator& other) const { return _at != other._at; }

    private:
        void SkipHoles() {
            while (_at != _end && !_at->IsTaken) ++_at;
        }
        const Entry* _at;
        const Entry* _end;
    };
    static constexpr int DefaultSize = 55;
    static constexpr int All = std::numeric_limits<int>::max();

    /// From the pool, filled with what the other one holds.
    static PooledState Instantiate(const WorldState* old = nullptr);
    static PooledState Instantiate(std::initializer_list<Entry> entries);
    static void Warmup(int count);
    static void ClearCache();
    static int Pooled();

    int Count() const { return static_cast<int>(_entries.size() - _holes.size()); }
    Iterator begin() const { return {_entries.data(), _entries.data() + _entries.size()}; }
    Iterator end() const { return {_entries.data() + _entries.size(), _entries.data() + _entries.size()}; }

    const WorldValue* Find(WorldKey key) const {  // nullptr: it is not known
        const std::uint16_t place = _places[key.HashCode()];
        return place == 0 ? nullptr : &_entries[place - 1].Value;
    }
    bool HasKey(WorldKey key) const { return _places[key.HashCode()] != 0; }
    WorldValue Get(WorldKey key) const;  // the empty value when it is not known
    bool Is(WorldKey key, const WorldValue& value) const;
    void Set(WorldKey key, const WorldValue& value);
    void Remove(WorldKey key);
    void Clear();

    void AddFromState(const WorldState& other);  // the other one wins
    PooledState operator+(const WorldState& other) const;
    void RemoveEqualsTo(const WorldState& other);
    /// Keeps only what the other one doesn't hold in the same way.
    void ReplaceWithMissingDifference(const WorldState& other);
    PooledState Clone() const { return Instantiate(this); }

    bool HasAny(const WorldState& other) const;  // one of the other's facts holds here
    /// One of the other's facts is something else here, or, unless ignored, is missing here.
    bool HasAnyConflict(const WorldState& other, bool ignoreKeyConflicts) const;
    /// One of the other's facts is something else here, and the changes don't bring it about.
    bool HasAnyConflict(const WorldState& changes, const WorldState& other) const;
    /// How many facts of this one the other doesn't hold; counts no further than `stopAt`, but at least to one.
    int MissingDifference(const WorldState& other, int stopAt, WorldState* difference = nullptr) const;

    /// As many facts, and none that both know differently.
    bool operator==(const WorldState& other) const;
    std::size_t Hash() const;  // depends on the order
    std::string ToString() const;

private:
    friend struct ReturnWorldState;
    WorldState() { _entries.reserve(DefaultSize); }
    /// What isn't known counts as the empty value.
    static bool IsMatched(const Entry& entry, const WorldState& by);

    std::vector<Entry> _entries;
    std::vector<std::uint8_t> _holes;          // places in `_entries`, the next to be filled last
    std::array<std::uint16_t, 256> _places{};  // by key: 1 + its place in `_entries`
};

}  // namespace game
