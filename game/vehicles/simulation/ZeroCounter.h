#pragma once
#include <algorithm>

namespace game {

/// Counts who wants something on; it is on while anybody does. More "off" than "on" is still 0.
class ZeroCounter {
public:
    void Add(int amount = 1) { _value = std::max(_value + amount, 0); }
    void Subtract(int amount = 1) { Add(-amount); }
    explicit operator bool() const { return _value > 0; }

private:
    int _value = 0;
};

}  // namespace game
