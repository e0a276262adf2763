#include <string>
#include <utility>

#include "engine/base/Geometry.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/animator/AnimatorEvents.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

using namespace engine;

/// Hangs from its place, and swings when the hero strikes or shoots it.
class PunchingBag : public Component {
public:
    void Construct(IPlayerProvider* players, SignalBus* signalBus) {
        _players = players;
        _shots = signalBus->Listen<ProjectileHitSignal>({this, &PunchingBag::OnShot});
    }

protected:
    void OnUpdate() override {
        constexpr float Pull = 3.3f, Damping = 1.5f;  // 1/s², 1/s
        Watch();
        _speed -= (_tilt * Pull + _speed * Damping) * Clock::Delta();
        _tilt += _speed * Clock::Delta();
        GetTransform().SetLocalRotation(FromEuler({-_tilt.y, 0, _tilt.x}));
    }

private:
    /// Another hero may have come, or he may have changed his clothes.
    void Watch() {
        const IUnit* hero = _players->Player();
        IUnitAnimator* body = hero != nullptr && hero->HasAnimator() ? hero->Animator() : nullptr;
        if (body == std::exchange(_watched, body)) return;
        _blows.End();
        if (body != nullptr) _blows = body->AnimationEvent().Subscribe({this, &PunchingBag::OnGesture});
    }
    void OnGesture(const std::string& event) {
        constexpr float Reach = 1.3f, Ahead = 0.7f;  // m, cosine
        if (event != AnimatorEventsConfig::CHECK_FOR_HIT) return;
        const IUnitBody& hero = *_players->Player()->Body();
        const Vector2 way = OnGround(GetTransform().Position() - hero.Position());
        if (Length(way) > Reach || Dot(Normalized(way), OnGround(hero.Forward())) < Ahead) return;
        Swing(way);
        GlobalAudioPlayer::PlaySFXAtPosition("Punch", hero.AimPoint());
    }
    void OnShot(const ProjectileHitSignal& shot) {
        constexpr float Radius = 0.5f;  // m
        const Vector2 place = OnGround(GetTransform().Position());
        if (Length(OnGround(shot.HitPoint) - place) < Radius) Swing(place - OnGround(shot.StartPosition));
    }
    void Swing(Vector2 way) {
        constexpr float Push = 18;  // degrees per second
        _speed = Normalized(way) * Push;
    }

    IPlayerProvider* _players = nullptr;
    const IUnitAnimator* _watched = nullptr;  // only for comparison
    Subscription _blows, _shots;
    Vector2 _tilt{0}, _speed{0};  // degrees, and per second; towards x and z

    DESCRIBED(PunchingBag)
};
DESCRIBE(PunchingBag)

}  // namespace
}  // namespace game
