#pragma once

namespace game {

/// Something that a stage changes while it is being played.
class IRevertableAction {
public:
    virtual ~IRevertableAction() = default;
    virtual void Invoke() = 0;
    virtual void Revert() = 0;  // called only after Invoke
};

}  // namespace game
