#pragma once

namespace game {

class IAcrobatics;

/// Switches a unit's automatic moves at ledges and obstacles on or off, and later restores them.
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
