#pragma once
#include <optional>

namespace game {

/// The group that analytics put this player into. A missing one counts as 0, but is not equal to it.
struct UserSampleId {
    UserSampleId() = default;
    explicit UserSampleId(int value) : Value(value) {}
    operator int() const { return Value.value_or(0); }
    friend bool operator==(const UserSampleId& a, const UserSampleId& b) { return a.Value == b.Value; }

    std::optional<int> Value;
};

}  // namespace game
