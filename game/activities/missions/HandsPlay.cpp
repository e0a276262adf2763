// A player's two hands in play scripts: they find the way, fight and shoot through stick, mouse and buttons only. What
// shortens a fight stands here, too.
#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputControls.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/program/Script.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/activities/missions/environment/DetectUnitComponents.h"
#include "game/common/CameraUtility.h"
#include "game/common/NavMeshUtility.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/metagame/progress/IActivitySelectionService.h"
#include "game/ui/services/IViewNavigationTrackingService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/animator/DangerIndicator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/VehiclePlay.h"
#include "game/world/navigation/IFootNavigationService.h"
#include "game/world/navigation/NavigationWaypointStorage.h"

namespace game {
namespace {

// Drops the height: the world's z becomes the y of the result, so (3, 7, 5) gives (3, 5). Whoever
// goes back to three dimensions, as WalkTo does, has to put that y into z again.
Vector2 OnGround(Vector3 place) { return {place.x, place.z}; }

/// Nothing stays pressed once they are gone.
class Hands {
public:
    Hands() = default;
    Hands(const Hands&) = delete;
    Hands& operator=(const Hands&) = delete;
    // Also runs when a coroutine ends by an exception, since its Hands are a local there. The
    // stick is let go even if these Hands have never pushed it, so a second pair that ends stops
    // whoever is walking with the first.
    ~Hands() {
        Push(Vector2{0});
        for (const std::string& button : _held) InputControls::Write(button, false);
    }

    // A press lasts until false is passed, so callers that press in pulses call this in each
    // frame. A button is remembered once and stays in the list after its release; the destructor
    // then merely writes false again.
    void Hold(const std::string& action, bool isDown) {
        const std::string& button = PathOf(action);
        InputControls::Write(button, isDown);
        if (isDown && std::ranges::find(_held, button) == _held.end()) _held.push_back(button);
    }
    /// The game stands still under an ad.
    void CloseAd() {
        constexpr float Press = 0.4f;  // s
        // Real time, as game time doesn't advance while the scale is 0. Back is down for the first
        // half of each 0.4 s: at 10.1 s the remainder is 0.1 and it is pressed, at 10.3 s it is
        // 0.3 and it is let go. _isClosing allows one more call after the game runs again, to
        // release a pressed button; after that, Back is left to others.
        if (Clock::TimeScale() == 0 || _isClosing)
            Hold("Back", _isClosing = Clock::TimeScale() == 0 && std::fmod(Clock::RealTime(), Press) < Press / 2);
    }
    /// The stick, towards a place of the world as the camera stands; zero lets it go.
    void Push(Vector2 way) const {
        Vector2 stick{0};
        // Only the direction counts: a longer way becomes a full push, whatever its length. A
        // shorter one centres the stick, which also keeps a zero vector away from Normalized.
        if (Length(way) > 0.01f) {
            const Vector3 look = CameraUtility::Main()->GetTransform().Forward();
            const Vector2 ahead = Normalized(OnGround(look)), direction = Normalized(way);
            // Turns the direction into the camera's frame. If the camera looks along z, ahead is
            // (0, 1), and a way of (1, 0) gives the stick (1, 0): to the right.
            stick = {direction.x * ahead.y - direction.y * ahead.x, Dot(direction, ahead)};
        }
        PushStick(stick);
    }
    void PushStick(Vector2 value) const { InputControls::Write(PathOf("Move"), value); }
    /// With the mouse, as quickly as a hand does it. Returns how far the crosshair is from the place, in metres there.
    float LookAt(Vector3 place) const {
        // Turning by a share slows down near the goal instead of swinging past it. From about 17
        // degrees on, 35 % would be more than 6 degrees, and the limit applies: 90 degrees off
        // still means 6 in this frame.
        constexpr float Share = 0.35f, Fastest = 6;  // of the way in each frame; degrees
        const Transform* eye = CameraUtility::GetCachedCamera();
        const Vector3 look = eye->Forward(), way = place - eye->Position(), wanted = Normalized(way);
        const float up = PitchOf(wanted) - PitchOf(look);
        // The remainder picks the shorter way round: from -170 to 170 degrees the difference is
        // 340, which becomes -20.
        const float right =
            std::remainder(glm::degrees(std::atan2(wanted.x, wanted.z) - std::atan2(look.x, look.z)), 360.0f);
        const CameraSensitivity sensitivity = DevelopmentSettings::GetCameraSensitivity();
        const Vector2 turn{std::clamp(right * Share, -Fastest, Fastest), std::clamp(up * Share, -Fastest, Fastest)};
        // Divided by the sensitivity, so that a more sensitive camera gets a smaller movement of
        // the mouse for the same turn.
        InputControls::Write(PathOf("Look"), Vector2{turn.x / sensitivity.Horizontal, turn.y / sensitivity.Vertical});
        // The gap between two directions of length 1, scaled by the distance. One degree off at 20
        // m is about 0.35 m. It is measured before the turn that has just been written takes
        // effect.
        return Length(wanted - look) * Length(way);
    }

private:
    static const std::string& PathOf(const std::string& action) {
        // The first binding of an action stands for it, so the scripts press whatever is listed
        // first there.
        return InputAction::Find(action)->Bindings.front().Path;
    }
    // Positive when looking down. The clamp keeps asin defined if rounding makes y slightly larger
    // than 1.
    static float PitchOf(Vector3 look) { return glm::degrees(std::asin(std::clamp(-look.y, -1.0f, 1.0f))); }

    std::vector<std::string> _held;
    bool _isClosing = false;
};

/// The way over pavements and streets, looked for anew now and then; round what it didn't know.
class Way {
public:
    /// In which direction to go.
    Vector2 Next(Vector3 from, Vector3 to) {
        // Compares his place with the one at the last check. If he has moved less than 0.25 m
        // since, he goes sideways for 0.5 s, and to the other side the next time.
        constexpr float StuckAfter = 0.6f, StepsAside = 0.5f, Least = 0.25f;  // s, s, m in that time
        const Vector2 way = Corner(from, to) - OnGround(from);
        const float now = Clock::Time();
        if (now > _checkAt) {
            // The first condition drops an outdated check: when Next hasn't been called for a
            // while, because he stood still to strike, say, his old place doesn't count as being
            // stuck.
            const bool isStuck = now < _checkAt + StuckAfter && Distance(from, _checked) < Least;
            if (isStuck) {
                _asideUntil = now + StepsAside;
                _side = -_side;
            }
            _checked = from;
            // After getting stuck, the next check comes 1.1 s later instead of 0.6 s, so that he
            // has time to go on after the sidestep.
            _checkAt = now + StuckAfter + (isStuck ? StepsAside : 0);
        }
        // At a right angle to the way: (0, 1) becomes (1, 0) times the side. As _side is flipped
        // before its first use, the first sidestep goes the other way, to (-1, 0).
        return now < _asideUntil ? Vector2{way.y, -way.x} * _side : way;
    }

private:
    Vector2 Corner(Vector3 from, Vector3 to) {
        constexpr float Valid = 0.5f, Passed = 0.8f;  // s, m
        // A path is kept for half a second, unless the goal has moved by more than 2 m, so that
        // the search doesn't run in each frame.
        if (Clock::Time() > _validUntil || Distance(to, _end) > 2) {
            const NavigationFilter filter = NavMeshUtility::WalkableAndRoadQueryFilter();
            Vector3 start = from, end = to;
            const bool isKnown = Navigation::Nearest(from, 4, filter, start) && Navigation::Nearest(to, 4, filter, end);
            // Without a path the list is empty and he heads straight for the goal. A path that is
            // found but not complete is still followed.
            if (!isKnown || Navigation::FindPath(start, end, filter, _corners) == PathState::Invalid) _corners.clear();
            // Corner 0 is the start itself, where he already stands.
            _next = 1;
            _end = to;
            _validUntil = Clock::Time() + Valid;
        }
        while (_next < _corners.size() && Distance(OnGround(_corners[_next]), OnGround(from)) < Passed) ++_next;
        // After the last corner he goes to the goal itself, which may lie beside the walkable
        // ground, not to the nearest point on it.
        return _next < _corners.size() ? OnGround(_corners[_next]) : OnGround(to);
    }

    std::vector<Vector3> _corners;
    std::size_t _next = 0;
    Vector3 _end{0};
    // Before any game time, so the first call looks for a path.
    float _validUntil = -1;  // game time
    Vector3 _checked{0};
    float _checkAt = -1, _asideUntil = -1;  // game time
    float _side = 1;
};

// Asks anew on each call, because the player can change heroes at any moment. Don't keep the
// reference over a co_await.
IUnit& Hero() {
    IUnit* hero = Query::Game().Resolve<IPlayerProvider>()->Player();
    if (hero == nullptr) throw InvalidOperationError("There is no hero yet");
    return *hero;
}

/// Who is nearly beaten lets the next of his friends go on.
void ChangeWhenWeak(Hands& hands) {
    constexpr float Weak = 0.25f, Patience = 3, Press = 0.1f;  // of his health; s between presses, and of one
    IUnitState& state = *Hero().State();
    const bool isWeak =
        static_cast<float>(state.Health().Value()) < Weak * static_cast<float>(state.HealthLimit().Value());
    // One press of 0.1 s in every 3 s of game time, so that a change can take effect before the
    // next one. With a limit of 200, he is weak below 50.
    hands.Hold("NextHero", isWeak && std::fmod(Clock::Time(), Patience) < Press);
}

// The body's position taken as his feet, 1.25 m higher; LookAt and IsInSight use the same point,
// so what is tested is what is aimed at.
Vector3 ChestOf(const IUnit& unit) { return unit.Body()->Position() + Vector3{0, 1.25f, 0}; }
bool IsInSight(const IUnit& foe) {
    // The ray starts at the camera, not at the hero, and ends at the foe's chest. Only the
    // environment and cars block it, so other people in between don't, and one hit is enough to
    // decide.
    const Vector3 eye = CameraUtility::GetCachedCamera()->Position(), way = ChestOf(foe) - eye;
    RayHit wall;
    return Physics::Raycast(eye, way, Length(way), MaskOf(Layer::Environment, Layer::Car), {&wall, 1},
                            Triggers::Ignore) == 0;
}

/// With what he has in his hands: fists at the nearest one, a gun at the nearest one in sight. Whoever is shot at keeps
/// moving, and out of reach of fists.
class Fighter {
public:
    // Needs at least one foe, as the minimum is dereferenced unchecked; FightOnce only calls it
    // with a list that isn't empty.
    void Act(const std::vector<IUnit*>& foes) {
        _hands.CloseAd();
        ChangeWhenWeak(_hands);
        const Vector3 at = Hero().Body()->Position();
        const IWeaponController* weapon = Hero().WeaponController();
        // A gun without a clip and without anything to reload doesn't count, so he goes on with
        // his fists.
        const bool isArmed = weapon != nullptr && weapon->CurrentActiveWeapon() != nullptr &&
                             (weapon->AmmoController()->HasAmmoInClip() || weapon->AmmoController()->CanReload());
        constexpr float Hidden = 100;  // m that a wall counts for
        // With a gun, a foe behind a wall at 5 m counts as 105 and a visible one at 40 m as 40, so
        // the visible one is shot first. For fists only the distance counts.
        const auto effort = [&](const IUnit* foe) {
            return Distance(foe->Body()->Position(), at) + (isArmed && !IsInSight(*foe) ? Hidden : 0);
        };
        const IUnit& foe = **std::ranges::min_element(foes, {}, effort);
        isArmed ? Shoot(at, foe) : Strike(at, foe, Retreat(at, foes));
    }

private:
    /// Away from whoever draws back for a blow, once that can be noticed, until it has gone into the air.
    Vector2 Retreat(Vector3 at, const std::vector<IUnit*>& foes) {
        // The first 0.22 s are his reaction time. After a whole second of unbroken danger he stops
        // retreating, so that he gets to strike even among many foes.
        constexpr float Notices = 0.22f, Patience = 1, Range = 2.2f;  // s, s, m
        Vector2 away{0};
        bool isDanger = false;
        for (const IUnit* foe : foes) {
            const auto* sign = foe->Body()->Transform()->Object().GetInChildren<DangerIndicator>(true);
            const Vector2 way = OnGround(at - foe->Body()->Position());
            if (sign == nullptr || sign->Threat() <= 0 || Length(way) > Range) continue;
            isDanger = true;
            // Adds up the directions away from each threat. Two foes on opposite sides cancel out
            // to zero, which Strike takes as no retreat at all.
            away += Normalized(way);
        }
        // Stands still while there is danger, so the difference below is how long it has lasted.
        if (!isDanger) _safeUntil = Clock::Time();
        const float seen = Clock::Time() - _safeUntil;
        return seen < Notices || seen > Patience ? Vector2{0} : away;
    }
    void Strike(Vector3 at, const IUnit& foe, Vector2 retreat) {
        constexpr float Reach = 1.4f;                   // m
        constexpr float Blow = 0.3f, LastBlow = 0.08f;  // s between presses, and of one
        const Vector3 place = foe.Body()->Position();
        const float distance = Distance(place, at);
        const bool isRetreat = retreat != Vector2{0};
        // Retreat comes first, then closing in; within 1.4 m he stands still.
        _hands.Push(isRetreat ? retreat : distance > Reach ? _way.Next(at, place) : Vector2{0});
        // Strikes from 2.8 m on, thus already on his last steps. The button goes up again after
        // 0.08 s of each 0.3 s, since a new blow needs a new press.
        _hands.Hold("Attack", !isRetreat && distance < 2 * Reach && std::fmod(Clock::Time(), Blow) < LastBlow);
    }
    void Shoot(Vector3 at, const IUnit& foe) {
        constexpr float Sure = 0.4f, Range = 30, TooNear = 5;  // m
        constexpr float Aside = 1.2f, Burst = 0.6f;            // s
        const Vector3 place = foe.Body()->Position();
        const float distance = Distance(place, at);
        const bool isSeen = IsInSight(foe);
        // Turns towards him even if a wall is in between, so that the crosshair is already there
        // when he comes into sight.
        const float off = _hands.LookAt(ChestOf(foe));
        // Many guns fire once a press.
        const bool isPress = std::fmod(Clock::Time(), Burst) < Burst * 0.7f;
        // Fires up to 45 m, although he comes nearer until 30 m: in between he shoots while
        // walking. The crosshair has to be within 0.4 m of the chest.
        _hands.Hold("Attack", isPress && isSeen && distance < Range * 1.5f && off < Sure);
        if (!isSeen || distance > Range) return _hands.Push(_way.Next(at, place));
        const Vector2 ahead = Normalized(OnGround(place - at)), right{ahead.y, -ahead.x};
        // Changes sides every 1.2 s.
        const float side = std::fmod(Clock::Time(), 2 * Aside) < Aside ? 0.5f : -0.5f;
        // Push ignores the length, so the 0.5 only matters when he is too near: it is then added
        // to a whole step back, and he moves mostly backwards and a little aside.
        _hands.Push(distance < TooNear ? side * right - ahead : side * right);
    }

    Hands _hands;
    Way _way;
    float _safeUntil = 0;  // game time
};

/// Enemies of the hero within that distance; the police only while they want him.
std::vector<IUnit*> FoesWithin(float radius) {
    // Counts foes strictly nearer than the radius, so a radius of 0 finds nobody; DoSomething
    // relies on this when it calls GetUp.
    const Vector3 from = Hero().Body()->Position();
    const bool isWanted = Query::Game().Resolve<ICrimeStarsSystem>()->CurrentStarsAmount().Value() > 0;
    std::vector<IUnit*> foes;
    for (const NpcController* npc : Query::Game().Resolve<INpcProvider>()->ActiveNPC().Items()) {
        IUnit* unit = npc->Unit();
        const bool isPeaceful = npc->Role() == NpcRole::Police && !isWanted;
        if (npc->Role() != NpcRole::Neutral && !isPeaceful && !unit->State()->IsDead() &&
            Distance(unit->Body()->Position(), from) < radius) {
            foes.push_back(unit);
        }
    }
    return foes;
}

std::string PlaceOf(const IUnit& unit) {
    const Vector3 at = unit.Body()->Position();
    return " at " + JsonNumber(at.x) + " " + JsonNumber(at.z);
}

/// Presses on until he stands again, and has somebody to fight if the mission begins anew.
Task<> GetUp(float radius) {
    // "up" counts the seconds since he has been standing and falls back to 0 when he is dead. The
    // wait ends as soon as he stands with a foe near, or after 12 s of standing without one. The
    // button follows real time, so it keeps being pressed if game time stops.
    constexpr float Longest = 40, Restart = 12, Press = 0.5f;  // s
    const float end = Clock::Time() + Longest;
    Hands hands;
    for (float up = 0; up < Restart && (up == 0 || FoesWithin(radius).empty());) {
        if (Clock::Time() > end) throw InvalidOperationError("The hero does not get up again");
        hands.Hold("Submit", std::fmod(Clock::RealTime(), Press) < Press / 2);
        co_await EndOfFrame{};
        up = Hero().State()->IsDead() ? 0 : up + Clock::Delta();
    }
}
/// False: he has lost.
Task<bool> FightOnce(float radius, float longest) {
    const float end = Clock::Time() + longest;
    Fighter fighter;
    // The foes are collected anew in each frame, so those who fall drop out and newcomers join.
    // The list is checked before the hero: if the last foe and he fall in the same frame, he has
    // won.
    for (std::vector<IUnit*> left = FoesWithin(radius); !left.empty(); left = FoesWithin(radius)) {
        if (Hero().State()->IsDead()) co_return false;
        if (Clock::Time() > end) {
            throw InvalidOperationError("The fight does not end: " + std::string(left.front()->Stats()->Preset()->id) +
                                        " still stands" + PlaceOf(*left.front()));
        }
        fighter.Act(left);
        co_await EndOfFrame{};
    }
    co_return true;
}
Task<> Defeat(ScriptArguments arguments) {
    // Takes those who are near at this moment and doesn't wait for their deaths to finish.
    for (IUnit* foe : FoesWithin(arguments.Number(0, 50))) {
        foe->State()->Attributes()->TryApply(UnitAttributesUtility::Dying);
        foe->DeathHandler()->RequestDeath("Script");
    }
    co_return;
}

/// What the way on the map leads to.
std::optional<Vector2> Marker() {
    IObjectResolver& game = Query::Game();
    const std::optional<ActivityData>& activity = game.Resolve<IActivitySelectionProvider>()->Activity();
    // A selected activity with a place to start goes before the marker of the mission.
    if (activity && activity->LaunchPosition) return activity->LaunchPosition;
    return game.Resolve<INavigationMarkerStorage>()->MissionMarkerPosition();
}

/// Until he is there; or, on the way of the map, until that leads elsewhere.
Task<> WalkTo(Vector2 place, bool isOnMap, std::vector<std::string> buttons) {
    constexpr float Near = 0.8f, LongestWay = 180, Step = 8;  // m, s, m that a marker may move
    const float end = Clock::Time() + LongestWay;
    Hands hands;
    Way way;
    for (const Vector2 first = place;;) {
        const Vector3 at = Hero().Body()->Position();
        if (Distance(OnGround(at), place) < Near) break;
        if (Hero().State()->IsDead()) throw InvalidOperationError("The hero has died on his way");
        if (Clock::Time() > end) throw InvalidOperationError("The hero does not get there: he is" + PlaceOf(Hero()));
        hands.CloseAd();
        ChangeWhenWeak(hands);
        // A marker has no height, so his own is used; the search for walkable ground then starts
        // on his level.
        hands.Push(way.Next(at, {place.x, at.y, place.y}));
        for (const std::string& button : buttons) hands.Hold(button, true);
        co_await EndOfFrame{};
        if (!isOnMap) continue;
        const std::optional<Vector2> marker = Marker();
        // Measured from the first place, not from the last one: small shifts are followed, but a
        // marker that creeps away ends the walk once it is more than 8 m from where it was.
        if (!marker || Distance(*marker, first) > Step) break;
        place = *marker;
    }
}
bool HoldsGun() {
    const IWeaponController* weapon = Hero().WeaponController();
    return weapon != nullptr && weapon->CurrentActiveWeapon() != nullptr;
}
/// Back to where he fought, with the same in his hands, until they are there again.
Task<> Return(Vector2 where, float radius, bool withGun) {
    constexpr float Appear = 35, Press = 0.2f;  // s: an outpost lets nobody in again at once
    // If the mission has begun again around him, there is no way to go back.
    if (!FoesWithin(radius).empty()) co_return;
    if (withGun && !HoldsGun()) {
        Hands hands;
        // These Hands live in the block only, so the button is released before the walk begins.
        hands.Hold("Slot2", true);
        co_await Seconds{Press};
    }
    co_await WalkTo(where, false, {"Sprint"});
    Hands hands;
    // Running out of time is no error here: FightOnce then finds nobody and returns true, which
    // ends the fight as won.
    for (const float end = Clock::Time() + Appear; FoesWithin(radius).empty() && Clock::Time() < end;) {
        hands.CloseAd();
        co_await EndOfFrame{};
    }
}
Task<> Fight(ScriptArguments arguments) {
    constexpr float Appear = 6;  // s that they may take
    constexpr int Tries = 5;
    const float radius = arguments.Number(0, 50), longest = arguments.Number(1, 60), start = Clock::Time();
    // Foes may appear a little after the mission starts. The Hands belong to the loop, so they are
    // gone before the Fighter brings its own.
    for (Hands hands; FoesWithin(radius).empty() && Clock::Time() < start + Appear; co_await EndOfFrame{}) {
        hands.CloseAd();
    }
    // Remembered before the first try, because after a defeat he may stand elsewhere and without
    // his gun.
    const Vector2 where = OnGround(Hero().Body()->Position());
    const bool withGun = HoldsGun();
    for (int i = 0; i < Tries; ++i) {
        const bool isWon = co_await FightOnce(radius, longest);
        if (isWon) co_return;
        co_await GetUp(radius);
        co_await Return(where, radius, withGun);
    }
    throw InvalidOperationError("The hero loses every time");
}
std::vector<std::string> ButtonsFrom(const ScriptArguments& arguments, std::size_t first) {
    std::vector<std::string> buttons;
    for (std::size_t i = first; i < arguments.Count(); ++i) buttons.push_back(arguments.Text(i));
    return buttons;
}
Task<> Walk(ScriptArguments arguments) {
    // Not a coroutine itself. WalkTo takes its parameters by value, so they live on in its own
    // frame after this function has returned.
    return WalkTo({arguments.Number(0), arguments.Number(1)}, false, ButtonsFrom(arguments, 2));
}
Task<> Follow(ScriptArguments arguments) {
    constexpr float Appears = 5;  // s that a new goal may take
    std::optional<Vector2> marker;
    for (const float end = Clock::Time() + Appears; !marker && Clock::Time() < end;) {
        // Waits a frame before the first look, so that a goal set by the previous step can show
        // up.
        co_await EndOfFrame{};
        marker = Marker();
    }
    if (!marker) throw InvalidOperationError("The map shows no way to anywhere");
    co_await WalkTo(*marker, true, ButtonsFrom(arguments, 0));
}

Task<> LookAtPlace(ScriptArguments arguments) {
    constexpr float Near = 0.05f, Longest = 3;  // m, s
    const Vector3 place{arguments.Number(0), arguments.Number(1), arguments.Number(2)};
    const Hands hands;
    // The condition does the work: each call of LookAt turns the camera a bit further and returns
    // what is left.
    for (const float end = Clock::Time() + Longest; hands.LookAt(place) > Near; co_await EndOfFrame{}) {
        if (Clock::Time() > end) throw InvalidOperationError("The crosshair does not get there");
    }
}

/// From one thing that waits to be picked up to the next one near by.
Task<> Collect(ScriptArguments arguments) {
    const float end = Clock::Time() + arguments.Number(0);
    Hands hands;
    Way way;
    while (Clock::Time() < end) {
        const Vector3 at = Hero().Body()->Position();
        std::optional<Vector3> nearest;
        for (const DetectUnitComponent* thing : Scene::FindAll<DetectUnitComponent>()) {
            const Vector3 place = thing->GetTransform().Position();
            // Things that are switched off don't count. The choice is made anew in each frame, so
            // once the nearest one disappears he turns to the next.
            if (!thing->Object().IsActiveInHierarchy()) continue;
            if (!nearest || Distance(place, at) < Distance(*nearest, at)) nearest = place;
        }
        hands.Push(nearest ? way.Next(at, *nearest) : Vector2{0});
        hands.Hold("Sprint", true);
        co_await EndOfFrame{};
    }
}

/// The nearest car whose door he can reach.
CarVehicleController* NearestCar(float radius) {
    const Vector3 at = Hero().Body()->Position();
    CarVehicleController* nearest = nullptr;
    for (CarVehicleController* car : Scene::FindAll<CarVehicleController>()) {
        const float way = Distance(car->Position(), at);
        if (way < radius && (nearest == nullptr || way < Distance(nearest->Position(), at))) nearest = car;
    }
    return nearest;
}
/// Runs to the nearest car and takes it, if it does not drive away from him.
Task<> TakeCar() {
    // Ends without an error if he is inside, dead, out of time or has no car within 60 m; the
    // caller sees the result in CurrentVehicle.
    constexpr float Radius = 60, Patience = 20, Door = 3, Press = 1.5f;  // m, s, m, s between presses
    const float end = Clock::Time() + Patience;
    Hands hands;
    Way way;
    while (Clock::Time() < end && Hero().State()->CurrentVehicle() == nullptr && !Hero().State()->IsDead()) {
        const CarVehicleController* car = NearestCar(Radius);
        if (car == nullptr) break;
        const Vector3 at = Hero().Body()->Position();
        const bool isThere = Distance(at, car->Position()) < Door;
        hands.Push(isThere ? Vector2{0} : way.Next(at, car->Position()));
        // The same action gets him in and out, so it is pressed only once in 1.5 s, and the loop
        // ends as soon as he is inside.
        hands.Hold("LeaveVehicle", isThere && std::fmod(Clock::Time(), Press) < Press / 4);
        co_await EndOfFrame{};
    }
}
/// Along the streets, from crossing to crossing.
Task<> DriveAbout(int crossings) {
    constexpr float Speed = 45;  // km/h
    const NavigationWaypointNodes streets = Query::Game().Resolve<INavigationWaypointStorage>()->Nodes();
    const auto way = [](const NavigationWaypointNode& node) {
        return Distance(node.Position, OnGround(Hero().Body()->Position()));
    };
    const NavigationWaypointNode* last = nullptr;
    const NavigationWaypointNode* next = &*std::ranges::min_element(streets->Nodes, {}, way);
    for (int i = 0; i < crossings && Hero().State()->CurrentVehicle() != nullptr; ++i) {
        co_await DriveThere(next->Position, Speed);
        const std::span<const int> ways = streets->NeighboursOf(next->Index);
        const NavigationWaypointNode* chosen = &streets->Nodes[Random::OneOf(ways)];
        // Draws once more if this would lead back to where he came from, but only once: in a dead
        // end the way back is the only one, and a loop would never end.
        if (chosen == last) chosen = &streets->Nodes[Random::OneOf(ways)];
        last = std::exchange(next, chosen);
    }
}
Task<> LeaveCar() {
    constexpr float Patience = 6, Press = 1;  // s
    Hands hands;
    for (const float end = Clock::Time() + Patience; Clock::Time() < end; co_await EndOfFrame{}) {
        const bool isInside = Hero().State()->CurrentVehicle() != nullptr;
        // Once he is outside this writes false, so the button is up before the loop ends.
        hands.Hold("LeaveVehicle", isInside && std::fmod(Clock::Time(), Press) < Press / 4);
        if (!isInside) break;
    }
}
/// One thing that a player does who has nothing special in mind.
Task<> DoSomething() {
    // Does the first thing that fits his state and leaves the rest to the next call: after a lost
    // fight that is getting up, and after taking a car it is driving.
    constexpr float Quarrel = 25, Longest = 90, Far = 80;  // m, s, m
    constexpr int Crossings = 6;
    if (Hero().State()->IsDead()) co_return co_await GetUp(0);
    if (Hero().State()->CurrentVehicle() != nullptr) {
        co_await DriveAbout(Crossings);
        co_return co_await LeaveCar();
    }
    if (!FoesWithin(Quarrel).empty()) {
        co_await FightOnce(Quarrel, Longest);
        co_return;
    }
    if (Random::Value() < 0.4f) co_return co_await TakeCar();
    const Vector3 at = Hero().Body()->Position();
    const NavigationFilter filter = NavMeshUtility::WalkableAndRoadQueryFilter();
    Vector3 start, end;
    std::vector<Vector3> corners;
    // The order matters: start and end are only set once both searches have succeeded, and &&
    // keeps FindPath from reading them otherwise. Without a complete path he stays where he is,
    // and Roam soon calls again with another random place.
    if (Navigation::Nearest(at, 4, filter, start) &&
        Navigation::Nearest(at + Vector3{Random::Range(-Far, Far), 0, Random::Range(-Far, Far)}, 4, filter, end) &&
        Navigation::FindPath(start, end, filter, corners) == PathState::Complete) {
        co_await WalkTo(OnGround(end), false, {"Sprint"});
    }
}
/// Back to the street from whatever window he has come into. One that no key closes is an error.
Task<> CloseWindows(CancellationToken token) {
    constexpr float Press = 0.4f, Longest = 60;  // s of real time
    const auto& views = *Query::Game().Resolve<IViewNavigationTrackingService>();
    Hands hands;
    for (float seen = Clock::RealTime();; co_await EndOfFrame{token}) {
        // A dead hero is not a window; GetUp deals with him.
        const bool isWindow = views.CurrentViewName() != "BattleScreenViewMediator" && !Hero().State()->IsDead();
        const float now = Clock::RealTime();
        // The last moment without a window, so the differences below tell how long one has been
        // open.
        if (!isWindow) seen = now;
        hands.Hold("Back", now - seen > 2 && std::fmod(now, 2 * Press) < Press / 2);
        // After 30 s Submit helps out, shifted by half a period: Back is down from 0 to 0.2 s of
        // each 0.8 s, Submit from 0.4 to 0.6 s, so they are never down together.
        hands.Hold("Submit", now - seen > Longest / 2 && std::fmod(now + Press, 2 * Press) < Press / 2);
        if (now - seen > Longest) throw InvalidOperationError("No key closes " + views.CurrentViewName());
    }
}
/// What does not come off on the way (a closed yard, a car that is stuck) ends that thing only.
Task<> Roam(ScriptArguments arguments) {
    struct Closing : CancellationSource {
        // Ends CloseWindows with this coroutine, whether it finishes or throws; otherwise it would
        // go on pressing keys during later steps.
        ~Closing() { Cancel(); }
    } closing;
    CloseWindows(closing.Token()).Forget();
    // Only looked at between two things, so the last one may run beyond it.
    const float end = Clock::Time() + arguments.Number(0);
    while (Clock::Time() < end) {
        try {
            co_await DoSomething();
        } catch (const InvalidOperationError& error) {
            Log::Info(std::string("The hero gives up: ") + error.what());
        }
        // Gives up a frame even if DoSomething has returned at once; without it, the loop could
        // hold up the game.
        co_await EndOfFrame{};
    }
}

Task<> KeepClosingAds() {
    Hands hands;
    for (;; co_await EndOfFrame{}) hands.CloseAd();
}
Task<> CloseAds(ScriptArguments) {
    // Not awaited, as the loop has no end; the script goes on with its next step.
    KeepClosingAds().Forget();
    co_return;
}

// The second text describes the arguments for the reader, but the functions fetch them by
// position, so both have to keep the same order.
const ScriptStep s_closeAds{"closeAds", "", "from now on the hand closes each ad as soon as it can", &CloseAds};
const ScriptStep s_roam{"roam", "SECONDS", "the hero walks and drives about, and fights whoever wants to", &Roam};
const ScriptStep s_collect{"collect", "SECONDS", "the hero runs from one thing to pick up to the next", &Collect};
const ScriptStep s_lookAt{"lookAt", "X Y Z", "the crosshair turns to that place, by the mouse", &LookAtPlace};
// Square brackets mark what may be left out: Fight then takes 50 m and 60 s, the latter for each
// of its five tries.
const ScriptStep s_fight{
    "fight", "[RADIUS] [SECONDS]",
    "fights with what he has in his hands, until nobody within this distance stands; who loses comes "
    "back and tries again",
    &Fight};
const ScriptStep s_defeat{"defeat", "[RADIUS]",
                          "everybody within this distance who has a quarrel with the hero falls dead", &Defeat};
const ScriptStep s_walk{"walk", "X Z [ACTION]…", "the hero finds his way there, with these buttons down", &Walk};
const ScriptStep s_follow{"follow", "[ACTION]…", "the hero goes where the way on the map leads", &Follow};

}  // namespace
}  // namespace game
