#pragma once

namespace game {

/// A change that lasts as long as a stage is played.
class IRevertableAction {
public:
    virtual ~IRevertableAction() = default;
    virtual void Invoke() = 0;
    virtual void Revert() = 0;  // called only after Invoke
};

}  // namespace game
