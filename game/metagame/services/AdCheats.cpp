/*
 * Holds two switches for ad cheats, both off at the start. They live in this object alone and are
 * not written to the saved game, so a new object starts with both off again.
 */
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/metagame/services/IAdCheats.h"

namespace game {
namespace {

class AdCheats final : public Implements<IAdCheats> {
public:
    bool IsAdDisabled() const override { return _isAdDisabled; }
    void SetIsAdDisabled(bool value) override { _isAdDisabled = value; }
    bool ShowThrottle() const override { return _showThrottle; }
    void SetShowThrottle(bool value) override { _showThrottle = value; }

private:
    bool _isAdDisabled = false;
    bool _showThrottle = false;
};

}  // namespace

BINDING(AdCheats) { builder.Bind<IAdCheats, AdCheats>(); }

}  // namespace game
