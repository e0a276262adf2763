#pragma once
#include <memory>

namespace game {

template <class T> class IMatchable {
public:
    virtual ~IMatchable() = default;
    virtual bool IsMatch(const T& other) const = 0;  // both mean the same thing
};

template <class T> class ICloneable {
public:
    virtual ~ICloneable() = default;
    virtual std::shared_ptr<T> Clone() const = 0;
};

}  // namespace game
