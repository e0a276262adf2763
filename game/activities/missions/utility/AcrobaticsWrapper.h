#pragma once

namespace game {

class IAcrobatics;

/// Switches on what a unit does by itself at ledges and obstacles, and later puts it back.
class AcrobaticsWrapper {
public:
    explicit AcrobaticsWrapper(IAcrobatics* acrobatics);
    void SetAcrobatic(bool isActivePullUp, bool isActiveJumpOver);
    void Activate() { SetAcrobatic(true, true); }
    void RestoreDefault() { SetAcrobatic(_isActivePullUp, _isActiveJumpOver); }

private:
    IAcrobatics& _acrobatics;
    bool _isActivePullUp;
    bool _isActiveJumpOver;
};

}  // namespace game
