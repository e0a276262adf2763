#pragma once
#include <memory>

namespace game {

/// An entity that wraps a record of the saved game.
template <class T> class IHasState {
public:
    virtual ~IHasState() = default;
    virtual const std::shared_ptr<T>& State() const = 0;
};

}  // namespace game
