#pragma once
#include <algorithm>

namespace game {

/// Counts requests to switch something on; it stays on while there are any. Never goes below 0.
class ZeroCounter {
public:
    void Add(int amount = 1) { _value = std::max(_value + amount, 0); }
    void Subtract(int amount = 1) { Add(-amount); }
    explicit operator bool() const { return _value > 0; }

private:
    int _value = 0;
};

}  // namespace game
