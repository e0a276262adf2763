#pragma once

namespace game {

class IPrice {
public:
    virtual ~IPrice() = default;
    virtual bool IsZero() const = 0;  // it's free
};

}  // namespace game
