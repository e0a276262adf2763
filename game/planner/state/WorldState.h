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
/// Returns to its pool when its owner drops it.
using PooledState = std::unique_ptr<WorldState, ReturnWorldState>;

/// Facts and their values: an agent's knowledge, an action's needs and effects, or a goal. Iterated in the order of
/// writing; the place of a removed fact goes to the next new one.
class WorldState {
public:
    struct Entry {
        WorldKey Key;
        WorldValue Value;
        bool IsTaken = true;  // only used by the state itself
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

    /// Takes one from the pool, filled with the contents of the other.
    static PooledState Instantiate(const WorldState* old = nullptr);
    static PooledState Instantiate(std::initializer_list<Entry> entries);
    static void Warmup(int count);
    static void ClearCache();
    static int Pooled();

    int Count() const { return static_cast<int>(_entries.size() - _holes.size()); }
    Iterator begin() const { return {_entries.data(), _entries.data() + _entries.size()}; }
    Iterator end() const { return {_entries.data() + _entries.size(), _entries.data() + _entries.size()}; }

    const WorldValue* Find(WorldKey key) const {  // nullptr: unknown
        const std::uint16_t place = _places[key.HashCode()];
        return place == 0 ? nullptr : &_entries[place - 1].Value;
    }
    bool HasKey(WorldKey key) const { return _places[key.HashCode()] != 0; }
    WorldValue Get(WorldKey key) const;  // the empty value if unknown
    bool Is(WorldKey key, const WorldValue& value) const;
    void Set(WorldKey key, const WorldValue& value);
    void Remove(WorldKey key);
    void Clear();
    void ShrinkToFit() { _entries.shrink_to_fit(); }  // for a state that is kept

    void AddFromState(const WorldState& other);  // values of the other one win
    PooledState operator+(const WorldState& other) const;
    void RemoveEqualsTo(const WorldState& other);
    /// Keeps only the facts that the other one lacks or knows differently.
    void ReplaceWithMissingDifference(const WorldState& other);
    PooledState Clone() const { return Instantiate(this); }

    bool HasAny(const WorldState& other) const;  // one of the other's facts is true here
    /// True if one of the other's facts has a different value here or, unless ignored, is missing here.
    bool HasAnyConflict(const WorldState& other, bool ignoreKeyConflicts) const;
    /// True if a fact that all three states know has a value here that neither of the others gives it.
    bool HasAnyConflict(const WorldState& changes, const WorldState& other) const;
    /// Counts the facts that the other one lacks or knows differently, up to `stopAt` (at least 1).
    int MissingDifference(const WorldState& other, int stopAt, WorldState* difference = nullptr) const;

    /// The same number of facts, and none with different values.
    bool operator==(const WorldState& other) const;
    std::size_t Hash() const;  // depends on the order
    std::string ToString() const;

private:
    friend struct ReturnWorldState;
    WorldState() { _entries.reserve(DefaultSize); }
    /// Unknown facts count as the empty value.
    static bool IsMatched(const Entry& entry, const WorldState& by);

    std::vector<Entry> _entries;
    std::vector<std::uint8_t> _holes;          // places in `_entries`; the last one is filled first
    std::array<std::uint16_t, 256> _places{};  // by key: 1 + its place in `_entries`
};

}  // namespace game
