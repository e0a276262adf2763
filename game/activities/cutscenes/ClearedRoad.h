#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/activities/cutscenes/ICutsceneRebinder.h"

namespace game {
using namespace engine;

class ICarTrafficService;

/// Keeps traffic out of a cutscene's streets, where its own cars drive.
class ClearedRoad final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override;
    void Rebind(TimelinePlayer& /*director*/) override;
    void Complete() override;

private:
    Vector3 _centre{0};
    float _radius = 0;  // m
    ICarTrafficService* _traffic = nullptr;
    DESCRIBED(ClearedRoad)
};

}  // namespace game
