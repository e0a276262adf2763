// Follows the hero's animations: while his fist can hit, a lamp in the yard is lit and he holds his phone.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/units/IUnit.h"
#include "game/units/animator/AnimatorChildsSettings.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

class YardGestures : public Component {
public:
    void Construct(IPlayerProvider* playerProvider) { _playerProvider = playerProvider; }

protected:
    void OnStart() override {
        IUnit* hero = _playerProvider == nullptr ? nullptr : _playerProvider->Player();  // there is none on test drives
        if (hero != nullptr) hero->Animator()->RegisterAnimatorEvent({this, &YardGestures::OnAnimatorEvent});
    }

private:
    void OnAnimatorEvent(const std::string& name) {
        for (const auto& gesture : Gestures) {
            if (name == gesture->EnableKey()) gesture->Enable(_playerProvider->Player());
            if (name == gesture->DisableKey()) gesture->Disable(_playerProvider->Player());
        }
    }

    std::vector<std::shared_ptr<IAnimatorChildsSettings>> Gestures;
    IPlayerProvider* _playerProvider = nullptr;

    DESCRIBED(YardGestures)
};
DESCRIBE(YardGestures, Gestures)

}  // namespace
}  // namespace game
