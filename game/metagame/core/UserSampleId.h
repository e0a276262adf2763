#pragma once
#include <optional>

namespace game {

/// The analytics group that this player belongs to. A missing one counts as 0, but isn't equal to it.
struct UserSampleId {
    UserSampleId() = default;
    explicit UserSampleId(int value) : Value(value) {}
    operator int() const { return Value.value_or(0); }
    friend bool operator==(const UserSampleId& a, const UserSampleId& b) { return a.Value == b.Value; }

    std::optional<int> Value;
};

}  // namespace game
