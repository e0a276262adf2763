#include "game/planner/state/WorldState.h"

#include <algorithm>

#include "engine/base/Format.h"

namespace game {
namespace {

// Never destroyed, as assets return their states while the program ends.
std::vector<WorldState*>& Pool() {
    static auto* pool = new std::vector<WorldState*>;
    return *pool;
}

}  // namespace

void ReturnWorldState::operator()(WorldState* state) const {
    state->Clear();
    Pool().push_back(state);
}

void WorldState::Warmup(int count) {
    Pool().reserve(Pool().size() + static_cast<std::size_t>(count));
    for (int i = 0; i < count; ++i) Pool().push_back(new WorldState);
}
void WorldState::ClearCache() {
    for (WorldState* state : Pool()) delete state;
    Pool().clear();
}
int WorldState::Pooled() { return static_cast<int>(Pool().size()); }

PooledState WorldState::Instantiate(const WorldState* old) {
    if (Pool().empty()) Pool().push_back(new WorldState);
    PooledState state(Pool().back());
    Pool().pop_back();
    if (old == nullptr) return state;
    if (old->_holes.empty()) {
        state->_entries = old->_entries;
        state->_places = old->_places;
    } else {
        state->AddFromState(*old);
    }
    return state;
}
PooledState WorldState::Instantiate(std::initializer_list<Entry> entries) {
    PooledState state = Instantiate();
    for (const Entry& entry : entries) state->Set(entry.Key, entry.Value);
    return state;
}

WorldValue WorldState::Get(WorldKey key) const {
    const WorldValue* value = Find(key);
    return value == nullptr ? WorldValue() : *value;
}
bool WorldState::Is(WorldKey key, const WorldValue& value) const {
    const WorldValue* own = Find(key);
    return own != nullptr && *own == value;
}

void WorldState::Set(WorldKey key, const WorldValue& value) {
    std::uint16_t& place = _places[key.HashCode()];
    if (place == 0 && !_holes.empty()) {
        place = static_cast<std::uint16_t>(_holes.back() + 1);
        _holes.pop_back();
    } else if (place == 0) {
        _entries.emplace_back();
        place = static_cast<std::uint16_t>(_entries.size());
    }
    _entries[place - 1] = {key, value, true};
}

void WorldState::Remove(WorldKey key) {
    std::uint16_t& place = _places[key.HashCode()];
    if (place == 0) return;
    _entries[place - 1].IsTaken = false;
    _holes.push_back(static_cast<std::uint8_t>(place - 1));
    place = 0;
}

void WorldState::Clear() {
    _entries.clear();
    _holes.clear();
    _places.fill(0);
}

void WorldState::AddFromState(const WorldState& other) {
    for (const Entry& entry : other) Set(entry.Key, entry.Value);
}
PooledState WorldState::operator+(const WorldState& other) const {
    PooledState sum = Clone();
    sum->AddFromState(other);
    return sum;
}
void WorldState::RemoveEqualsTo(const WorldState& other) {
    for (const Entry& entry : other) {
        if (Is(entry.Key, entry.Value)) Remove(entry.Key);
    }
}

bool WorldState::IsMatched(const Entry& entry, const WorldState& by) { return by.Get(entry.Key) == entry.Value; }

void WorldState::ReplaceWithMissingDifference(const WorldState& other) {
    std::erase_if(_entries, [&](const Entry& entry) { return !entry.IsTaken || IsMatched(entry, other); });
    _holes.clear();
    _places.fill(0);
    for (std::size_t i = 0; i < _entries.size(); ++i) {
        _places[_entries[i].Key.HashCode()] = static_cast<std::uint16_t>(i + 1);
    }
}

bool WorldState::HasAny(const WorldState& other) const {
    for (const Entry& entry : other) {
        if (Is(entry.Key, entry.Value)) return true;
    }
    return false;
}
bool WorldState::HasAnyConflict(const WorldState& other, bool ignoreKeyConflicts) const {
    for (const Entry& entry : other) {
        const WorldValue* own = Find(entry.Key);
        if (own == nullptr ? !ignoreKeyConflicts : *own != entry.Value) return true;
    }
    return false;
}
bool WorldState::HasAnyConflict(const WorldState& changes, const WorldState& other) const {
    for (const Entry& entry : other) {
        const WorldValue* own = Find(entry.Key);
        const WorldValue* changed = changes.Find(entry.Key);
        if (own != nullptr && changed != nullptr && *own != entry.Value && *own != *changed) return true;
    }
    return false;
}
int WorldState::MissingDifference(const WorldState& other, int stopAt, WorldState* difference) const {
    const int limit = std::max(stopAt, 1);
    int count = 0;
    for (const Entry& entry : *this) {
        if (IsMatched(entry, other)) continue;
        if (difference != nullptr) difference->Set(entry.Key, entry.Value);
        if (++count == limit) break;
    }
    return count;
}

bool WorldState::operator==(const WorldState& other) const {
    return Count() == other.Count() && !HasAnyConflict(other, true);
}
std::size_t WorldState::Hash() const {
    std::uint32_t hash = 17;
    for (const Entry& entry : *this) {
        hash = hash * 23 + entry.Key.HashCode();
        hash = hash * 23 + static_cast<std::uint32_t>(entry.Value.Hash());
    }
    return hash;
}
std::string WorldState::ToString() const {
    std::string text;
    for (const Entry& entry : *this) text += Format("'{0}': {1}, ", WorldKey::Text, entry.Value.ToString());
    return text;
}

}  // namespace game
