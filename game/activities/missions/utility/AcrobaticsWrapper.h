#pragma once

namespace game {

class IAcrobatics;

/// Makes a unit climb ledges and jump over obstacles by itself, and restores its old settings later.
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
