#pragma once
#include <limits>

namespace game {
namespace driving {

constexpr float NoLimit = std::numeric_limits<float>::infinity();

}  // namespace driving

/// The lowest of several speed limits, and the reason for it.
struct SpeedLimit {
    float Speed = driving::NoLimit;  // m/s
    const char* By = "";
    void Take(float speed, const char* by) {
        if (speed < Speed) *this = {speed, by};
    }
    void Take(SpeedLimit other) { Take(other.Speed, other.By); }
};

}  // namespace game
