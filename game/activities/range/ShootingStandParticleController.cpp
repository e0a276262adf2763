#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"

namespace game {
using namespace engine;

namespace {

std::int64_t s_lastEmitFrameNumber = -1;  // shared by all stands
const ResetHook s_reset{[] { s_lastEmitFrameNumber = -1; }};

}  // namespace

/// Steady gunfire at a shooting stand: all its muzzles flash together, but never two stands in the same frame.
class ShootingStandParticleController : public Component {
protected:
    void OnEnabled() override {
        const auto turned = [](const ParticleSystem& system, const Transform& point, float angle) {
            return ParticleStart{.Position = system.GetTransform().ToLocal(point.Position()),
                                 .Axis = system.GetTransform().Forward(),
                                 .Rotation = -angle};
        };
        _volley.clear();
        for (const Ref<Transform>& point : _flareSpikes) {
            const float angle = ToEuler(point->Rotation()).z;
            _volley.push_back({_flareSpikesSystem, turned(*_flareSpikesSystem, *point, angle)});
        }
        for (const Ref<Transform>& point : _muzzleFlares) {
            const float angle = ToEuler(point->Rotation()).x;
            _volley.push_back({_muzzleFlareSystem, turned(*_muzzleFlareSystem, *point, angle)});
        }
        for (const Ref<Transform>& point : _glows) {
            _volley.push_back(
                {_glowSystem, ParticleStart{.Position = _glowSystem->GetTransform().ToLocal(point->Position())}});
        }
        StartRoutine(Fire());
    }

private:
    struct Flash {
        ParticleSystem* System;
        ParticleStart Start;
    };

    Routine Fire() {
        constexpr float Pause = 0.4f;  // s
        for (ParticleSystem* system : {_flareSpikesSystem, _muzzleFlareSystem, _glowSystem}) system->Clear(false);
        co_await NextFrame{};
        while (true) {
            while (s_lastEmitFrameNumber == Clock::Frame()) co_await NextFrame{};
            s_lastEmitFrameNumber = Clock::Frame();
            for (const Flash& flash : _volley) flash.System->Emit(flash.Start);
            co_await Seconds{Pause};
        }
    }

    ParticleSystem* _flareSpikesSystem = nullptr;
    ParticleSystem* _muzzleFlareSystem = nullptr;
    ParticleSystem* _glowSystem = nullptr;
    std::vector<Ref<Transform>> _flareSpikes, _muzzleFlares, _glows;  // one particle each
    std::vector<Flash> _volley;

    DESCRIBED(ShootingStandParticleController)
};
DESCRIBE(ShootingStandParticleController, _flareSpikesSystem, _muzzleFlareSystem, _glowSystem, _flareSpikes,
         _muzzleFlares, _glows)

}  // namespace game
