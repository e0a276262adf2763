#include "game/activities/missions/stages/parts/BeatenEnemies.h"

#include <map>

#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class BeatenEnemies final : public Implements<IBeatenEnemies> {
public:
    int Recall(const void* stage) const override {
        const auto beaten = _beaten.find(stage);
        return beaten == _beaten.end() || Clock::Time() > beaten->second.Until ? 0 : beaten->second.Amount;
    }
    void Remember(const void* stage, int amount, float seconds) override {
        _beaten[stage] = {amount, Clock::Time() + seconds};
    }

private:
    struct Beaten {
        int Amount = 0;
        float Until = 0;  // game time
    };
    std::map<const void*, Beaten> _beaten;
};

}  // namespace

BINDING(BeatenEnemies) { builder.BindInterfacesTo<BeatenEnemies>(); }

}  // namespace game
