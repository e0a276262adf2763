#pragma once

namespace game {

/// Something that a stage changes for as long as it is played.
class IRevertableAction {
public:
    virtual ~IRevertableAction() = default;
    virtual void Invoke() = 0;
    virtual void Revert() = 0;  // only after Invoke
};

}  // namespace game
