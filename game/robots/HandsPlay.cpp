// Lets the hero find his way, fight and shoot in play scripts, as a person would play him. Also has steps that cut a
// fight short.
#include <algorithm>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/effects/SpriteRenderer.h"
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
#include "game/activities/range/ShootingTargetReworkedView.h"
#include "game/common/CameraUtility.h"
#include "game/common/NavMeshUtility.h"
#include "game/metagame/progress/IActivitySelectionService.h"
#include "game/robots/DrivePlay.h"
#include "game/ui/services/IViewNavigationTrackingService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/Hands.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/IVehicleAvailableService.h"
#include "game/world/navigation/IFootNavigationService.h"
#include "game/world/navigation/NavigationWaypointStorage.h"

namespace game {
namespace {

/// When the hero is nearly beaten, switches to the next one.
void ChangeWhenWeak(Hands& hands) {
    constexpr float Weak = 0.25f;  // of his health
    constexpr Tap Press{3, 0.1f};
    IUnitState& state = *Hero().State();
    const bool isWeak =
        static_cast<float>(state.Health().Value()) < Weak * static_cast<float>(state.HealthLimit().Value());
    hands.Hold("NextHero", isWeak && Press.IsDown());
}

Vector3 ChestOf(const IUnit& unit) { return unit.Body()->Position() + Vector3{0, 1.25f, 0}; }
bool IsInSight(Vector3 place) {
    const Vector3 eye = CameraUtility::GetCachedCamera()->Position(), way = place - eye;
    RayHit wall;
    return Physics::Raycast(eye, way, Length(way), MaskOf(Layer::Environment, Layer::Car), {&wall, 1},
                            Triggers::Ignore) == 0;
}
bool IsInSight(const IUnit& foe) { return IsInSight(ChestOf(foe)); }

/// True if he sees the enemy. Keeps firing while the crosshair is on him.
bool ShootAt(Hands& hands, const IUnit& foe, float range) {
    constexpr float Sure = 0.4f;       // m
    constexpr Tap Burst{0.6f, 0.42f};  // many guns fire once per press
    const bool isSeen = IsInSight(foe);
    const float off = hands.LookAt(ChestOf(foe));
    const bool isNear = Distance(foe.Body()->Position(), Hero().Body()->Position()) < range;
    hands.Hold("Attack", Burst.IsDown() && isSeen && isNear && off < Sure);
    return isSeen;
}

/// Fights with whatever he is holding: fists against the nearest enemy, a gun against the nearest one in sight. With a
/// gun he keeps moving, out of reach of fists.
class Fighter {
public:
    void Act(const std::vector<IUnit*>& foes) {
        _hands.CloseAd();
        ChangeWhenWeak(_hands);
        const Vector3 at = Hero().Body()->Position();
        const IWeaponController* weapon = Hero().WeaponController();
        const bool isArmed = weapon != nullptr && weapon->CurrentActiveWeapon() != nullptr &&
                             (weapon->AmmoController()->HasAmmoInClip() || weapon->AmmoController()->CanReload());
        constexpr float Hidden = 100;  // m added for an enemy behind a wall
        const auto effort = [&](const IUnit* foe) {
            return Distance(foe->Body()->Position(), at) + (isArmed && !IsInSight(*foe) ? Hidden : 0);
        };
        const IUnit& foe = **std::ranges::min_element(foes, {}, effort);
        isArmed ? Shoot(at, foe) : Strike(at, foe, _dodge.Next(at, foes));
    }

private:
    void Strike(Vector3 at, const IUnit& foe, Vector2 retreat) {
        constexpr float Reach = 1.4f;  // m
        constexpr Tap Blow{0.3f, 0.08f};
        const Vector3 place = foe.Body()->Position();
        const float distance = Distance(place, at);
        const bool isRetreat = retreat != Vector2{0};
        _hands.Push(isRetreat ? retreat : distance > Reach ? _way.Next(at, place) : Vector2{0});
        _hands.Hold("Attack", !isRetreat && distance < 2 * Reach && Blow.IsDown());
    }
    void Shoot(Vector3 at, const IUnit& foe) {
        constexpr float Range = 30, TooNear = 5;  // m
        constexpr Tap Right{2.4f, 1.2f};
        const Vector3 place = foe.Body()->Position();
        const float distance = Distance(place, at);
        const bool isSeen = ShootAt(_hands, foe, Range * 1.5f);
        if (!isSeen || distance > Range) return _hands.Push(_way.Next(at, place));
        const Vector2 ahead = Normalized(OnGround(place - at)), right{ahead.y, -ahead.x};
        const float side = Right.IsDown() ? 0.5f : -0.5f;
        _hands.Push(distance < TooNear ? side * right - ahead : side * right);
    }

    Hands _hands;
    Way _way;
    Dodge _dodge;
};

/// Enemies of the hero within this distance; the police only if he is wanted.
std::vector<IUnit*> FoesWithin(float radius) {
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

/// Keeps pressing until he is up again and, if the mission restarts, has someone to fight.
Task<> GetUp(float radius) {
    constexpr float Longest = 40, Restart = 12;  // s
    constexpr Tap Press{0.5f, 0.25f};
    const float end = Clock::Time() + Longest;
    Hands hands;
    for (float up = 0; up < Restart && (up == 0 || FoesWithin(radius).empty());) {
        if (Clock::Time() > end) throw InvalidOperationError("The hero isn't getting up again");
        hands.Hold("Submit", Press.IsDown());
        co_await EndOfFrame{};
        up = Hero().State()->IsDead() ? 0 : up + Clock::Delta();
    }
}
/// False: he lost.
Task<bool> FightOnce(float radius, float longest) {
    const float end = Clock::Time() + longest;
    Fighter fighter;
    for (std::vector<IUnit*> left = FoesWithin(radius); !left.empty(); left = FoesWithin(radius)) {
        if (Hero().State()->IsDead()) co_return false;
        if (Clock::Time() > end) {
            throw InvalidOperationError("The fight isn't ending: " + std::string(left.front()->Stats()->Preset()->id) +
                                        " still stands" + PlaceOf(*left.front()));
        }
        fighter.Act(left);
        co_await EndOfFrame{};
    }
    co_return !Hero().State()->IsDead();  // he and the last of them may go down together
}
Task<> KillNear(ScriptArguments arguments) {
    for (IUnit* foe : FoesWithin(arguments.Number(0, 50))) {
        foe->State()->Attributes()->TryApply(UnitAttributesUtility::Dying);
        foe->DeathHandler()->RequestDeath("Script");
    }
    co_return;
}

/// Where the route on the map ends.
std::optional<Vector2> Marker() {
    IObjectResolver& game = Query::Game();
    const std::optional<ActivityData>& activity = game.Resolve<IActivitySelectionProvider>()->Activity();
    if (activity && activity->LaunchPosition) return activity->LaunchPosition;
    return game.Resolve<INavigationMarkerStorage>()->MissionMarkerPosition();
}

const std::vector<std::string> s_sprint{"Sprint"};

/// Whether he stands at a car that is in that place: he can't walk any farther.
bool IsAtCar(Vector2 at, Vector2 place) {
    constexpr float Within = 1, Reach = 3.3f;  // m
    return Distance(at, place) < Reach && std::ranges::any_of(Scene::FindAll<CarVehicleController>(), [=](auto* car) {
               return Distance(OnGround(car->Position()), place) < Within;
           });
}

/// Ends when he is there, or when a challenge that starts there has put him into its car. When following the map's
/// route, also ends when it leads somewhere else.
Task<> WalkTo(Vector2 place, bool isOnMap, std::vector<std::string> buttons) {
    constexpr float Near = 0.8f, LongestWay = 180, Step = 8;  // m, s, m that a marker may move
    const float end = Clock::Time() + LongestWay;
    Hands hands;
    Way way;
    bool wasOnFoot = false;
    for (const Vector2 first = place;;) {
        const Vector3 at = Hero().Body()->Position();
        const bool isOnFoot = !Hero().State()->InVehicle();
        if (Distance(OnGround(at), place) < Near || (isOnMap && isOnFoot && IsAtCar(OnGround(at), place))) break;
        if (wasOnFoot && !isOnFoot) break;
        wasOnFoot = isOnFoot;
        if (Hero().State()->IsDead()) throw InvalidOperationError("The hero has died on his way");
        if (Clock::Time() > end) throw InvalidOperationError("The hero can't get there: he is" + PlaceOf(Hero()));
        hands.CloseAd();
        ChangeWhenWeak(hands);
        hands.LookAhead();
        hands.Push(way.Next(at, {place.x, at.y, place.y}));
        for (const std::string& button : buttons) hands.Hold(button, true);
        co_await EndOfFrame{};
        if (!isOnMap) continue;
        const std::optional<Vector2> marker = Marker();
        if (!marker || Distance(*marker, first) > Step) break;
        place = *marker;
    }
}
bool HoldsGun() {
    const IWeaponController* weapon = Hero().WeaponController();
    return weapon != nullptr && weapon->CurrentActiveWeapon() != nullptr;
}
/// Goes back to where he fought, with a gun if he had one, and waits for the enemies to reappear.
Task<> Return(Vector2 where, float radius, bool withGun) {
    constexpr float Appear = 35, Press = 0.2f;  // s: an outpost can't be attacked again at once
    if (!FoesWithin(radius).empty()) co_return;
    if (withGun && !HoldsGun()) {
        Hands hands;
        hands.Hold("SlotNext", true);
        co_await Seconds{Press};
    }
    co_await WalkTo(where, false, s_sprint);
    Hands hands;
    for (const float end = Clock::Time() + Appear; FoesWithin(radius).empty() && Clock::Time() < end;) {
        hands.CloseAd();
        co_await EndOfFrame{};
    }
}
Task<> Fight(ScriptArguments arguments) {
    constexpr float Appear = 6;  // s for enemies to appear
    constexpr int Tries = 5;
    const float radius = arguments.Number(0, 50), longest = arguments.Number(1, 60), start = Clock::Time();
    for (Hands hands; FoesWithin(radius).empty() && Clock::Time() < start + Appear; co_await EndOfFrame{}) {
        hands.CloseAd();
    }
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
    return WalkTo({arguments.Number(0), arguments.Number(1)}, false, ButtonsFrom(arguments, 2));
}
Task<> Follow(ScriptArguments arguments) {
    constexpr float Appears = 25;  // s for a new goal to appear: a scene may come first
    std::optional<Vector2> marker;
    for (const float end = Clock::Time() + Appears; !marker && Clock::Time() < end;) {
        co_await EndOfFrame{};
        marker = Marker();
    }
    if (!marker) throw InvalidOperationError("The map shows no route");
    co_await WalkTo(*marker, true, ButtonsFrom(arguments, 0));
}

Task<> LookAtPlace(ScriptArguments arguments) {
    constexpr float Near = 0.05f, Longest = 3;  // m, s
    const Vector3 place{arguments.Number(0), arguments.Number(1), arguments.Number(2)};
    Hands hands;
    for (const float end = Clock::Time() + Longest; hands.LookAt(place) > Near; co_await EndOfFrame{}) {
        if (Clock::Time() > end) throw InvalidOperationError("The crosshair can't get there");
    }
}

/// Goes from one pickup to the next. With a gun, he shoots at rivals on the way.
Task<> Collect(ScriptArguments arguments) {
    constexpr float Range = 18;  // m
    const float end = Clock::Time() + arguments.Number(0);
    Hands hands;
    Way way;
    while (Clock::Time() < end) {
        const Vector3 at = Hero().Body()->Position();
        std::optional<Vector3> nearest;
        for (const DetectUnitComponent* thing : Scene::FindAll<DetectUnitComponent>()) {
            const Vector3 place = thing->GetTransform().Position();
            if (!thing->Object().IsActiveInHierarchy()) continue;
            if (!nearest || Distance(place, at) < Distance(*nearest, at)) nearest = place;
        }
        const std::vector<IUnit*> rivals = HoldsGun() ? FoesWithin(Range) : std::vector<IUnit*>();
        const auto rival = std::ranges::find_if(rivals, [](const IUnit* one) { return IsInSight(*one); });
        if (rival != rivals.end()) {
            ShootAt(hands, **rival, Range);
        } else {
            hands.Hold("Attack", false);
        }
        hands.Push(nearest ? way.Next(at, *nearest) : Vector2{0});
        hands.Hold("Sprint", true);
        co_await EndOfFrame{};
    }
}

/// Shoots the robbers of a shooting range in the head as they appear, as quickly as a good player would.
Task<> ShootRobbers(ScriptArguments arguments) {
    constexpr float Sure = 0.2f, Share = 0.12f;  // m, share of the remaining distance covered each frame
    constexpr Tap Shot{0.4f, 0.1f};
    const auto isTarget = [](const ShootingTargetHitBox* part) {
        return part->IsHeadToHit() && IsInSight(part->GetTransform().Position());
    };
    Hands hands;
    for (const float end = Clock::Time() + arguments.Number(0); Clock::Time() < end; co_await EndOfFrame{}) {
        const auto parts = Scene::FindAll<ShootingTargetHitBox>();
        const auto head = std::ranges::find_if(parts, isTarget);
        const bool isOn = head != parts.end() && hands.LookAt((*head)->GetTransform().Position(), Share) < Sure;
        hands.Hold("Attack", isOn && Shot.IsDown());
    }
}

/// Runs from one sad face to the next, and throws disco balls at the people under them.
Task<> CheerUp(ScriptArguments arguments) {
    constexpr float Range = 14, Sure = 0.5f, Below = 1.3f;  // m; a face hangs that far above the chest
    constexpr Tap Throw{1, 0.3f};
    Hands hands;
    Way way;
    for (const float end = Clock::Time() + arguments.Number(0); Clock::Time() < end; co_await EndOfFrame{}) {
        const Vector3 at = Hero().Body()->Position();
        std::optional<Vector3> nearest;
        for (const SpriteRenderer* face : Scene::FindAll<SpriteRenderer>()) {
            const Vector3 chest = face->GetTransform().Position() - Vector3{0, Below, 0};
            if (face->Sprite != Sprite("SadSign") || !face->Object().IsActiveInHierarchy()) continue;
            if (!nearest || Distance(chest, at) < Distance(*nearest, at)) nearest = chest;
        }
        if (!nearest) break;
        const bool isNear = Distance(*nearest, at) < Range && IsInSight(*nearest);
        const float off = hands.LookAt(*nearest);
        hands.Push(way.Next(at, *nearest));  // on and on: a lamp post may be in the way of his throws
        hands.Hold("Sprint", !isNear);
        hands.Hold("Attack", isNear && off < Sure && Throw.IsDown());
    }
}

/// The nearest car whose door he can reach, unless it's for sale.
CarVehicleController* NearestCar(float radius) {
    const Vector3 at = Hero().Body()->Position();
    std::vector<CarVehicleController*> cars = CarsWithin(at, radius);
    const auto* available = Query::Game().Resolve<IVehicleAvailableService>();
    std::erase_if(cars,
                  [&](auto* car) { return !car->CanDrive() || (!car->IsFree() && !available->CheckFreeCar(car)); });
    const auto nearest = std::ranges::min_element(cars, {}, [&](auto* car) { return Distance(car->Position(), at); });
    return nearest == cars.end() ? nullptr : *nearest;
}
/// Runs to the nearest car and takes it, unless it drives away from him.
Task<> TakeCar() {
    constexpr float Radius = 60, Patience = 20, Door = 3;  // m, s, m
    constexpr Tap Press{1.5f, 0.4f};
    const float end = Clock::Time() + Patience;
    Hands hands;
    Way way;
    while (Clock::Time() < end && Hero().State()->CurrentVehicle() == nullptr && !Hero().State()->IsDead()) {
        const CarVehicleController* car = NearestCar(Radius);
        if (car == nullptr) break;
        const Vector3 at = Hero().Body()->Position();
        const bool isThere = Distance(at, car->Position()) < Door;
        hands.Push(isThere ? Vector2{0} : way.Next(at, car->Position()));
        hands.Hold("LeaveVehicle", isThere && Press.IsDown());
        co_await EndOfFrame{};
    }
}
Task<> TakeNearestCar(ScriptArguments) {
    co_await TakeCar();
    if (Hero().State()->CurrentVehicle() == nullptr) throw InvalidOperationError("The hero can't get into a car");
}
/// Drives along the streets, from crossing to crossing.
Task<> DriveAbout(int crossings) {
    constexpr float Speed = 45;  // km/h
    const NavigationWaypointNodes streets = Query::Game().Resolve<INavigationWaypointStorage>()->Nodes();
    const auto way = [](const NavigationWaypointNode& node) {
        return Distance(node.Position, OnGround(Hero().Body()->Position()));
    };
    const NavigationWaypointNode* last = nullptr;
    const NavigationWaypointNode* next = &*std::ranges::min_element(streets->Nodes, {}, way);
    for (int i = 0; i < crossings && Hero().State()->CurrentVehicle() != nullptr; ++i) {
        co_await WeaveThere(next->Position, Speed);
        const std::span<const int> ways = streets->NeighboursOf(next->Index);
        const NavigationWaypointNode* chosen = &streets->Nodes[Random::OneOf(ways)];
        if (chosen == last) chosen = &streets->Nodes[Random::OneOf(ways)];
        last = std::exchange(next, chosen);
    }
}
Task<> LeaveCar() {
    constexpr float Patience = 6;  // s
    constexpr Tap Press{1, 0.25f};
    Hands hands;
    for (const float end = Clock::Time() + Patience; Clock::Time() < end; co_await EndOfFrame{}) {
        const bool isInside = Hero().State()->CurrentVehicle() != nullptr;
        hands.Hold("LeaveVehicle", isInside && Press.IsDown());
        if (!isInside) break;
    }
}
/// Does something that an aimless player might do. Stuck: the last thing he tried didn't work.
Task<> DoSomething(bool isStuck) {
    constexpr float Quarrel = 25, Longest = 90, Far = 80;  // m, s, m
    constexpr int Crossings = 6;
    if (Hero().State()->IsDead()) co_return co_await GetUp(0);
    if (Hero().State()->CurrentVehicle() != nullptr) {
        if (!isStuck) co_await DriveAbout(Crossings);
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
    if (Navigation::Nearest(at, 4, filter, start) &&
        Navigation::Nearest(at + Vector3{Random::Range(-Far, Far), 0, Random::Range(-Far, Far)}, 4, filter, end) &&
        Navigation::FindPath(start, end, filter, corners) == PathState::Complete) {
        co_await WalkTo(OnGround(end), false, s_sprint);
    }
}
/// Returns to the street from any window he has got into. One that no key closes is an error.
Task<> CloseWindows(CancellationToken token) {
    constexpr float Longest = 60;  // s of real time
    constexpr Tap Press{0.8f, 0.2f};
    const auto& views = *Query::Game().Resolve<IViewNavigationTrackingService>();
    Hands hands;
    for (float seen = Clock::RealTime();; co_await EndOfFrame{token}) {
        const bool isWindow = Clock::TimeScale() == 0 ||  // an ad
                              Query::Ask("ui.active ShootingRangeResultPopupView") == "true" ||
                              (views.IsInWindow() && !Hero().State()->IsDead());
        const float now = Clock::RealTime();
        if (!isWindow) seen = now;
        hands.Hold("Back", now - seen > 2 && Press.IsDown());
        hands.Hold("Submit", now - seen > Longest / 2 && Press.IsDown(Press.Every / 2));
        if (now - seen > Longest) throw InvalidOperationError("No key closes " + views.CurrentViewName());
    }
}
/// Anything that fails (a closed yard, a stuck car) only ends that one attempt.
Task<> Roam(ScriptArguments arguments) {
    struct Closing : CancellationSource {
        ~Closing() { Cancel(); }
    } closing;
    CloseWindows(closing.Token()).Forget();
    const float end = Clock::Time() + arguments.Number(0);
    for (bool isStuck = false; Clock::Time() < end;) {
        try {
            co_await DoSomething(std::exchange(isStuck, false));
        } catch (const InvalidOperationError& error) {
            isStuck = true;
            Log::Info(std::string("The hero gives up: ") + error.what());
        }
        co_await EndOfFrame{};
    }
}

const ScriptStep s_roam{"roam", "SECONDS", "the hero walks and drives about, and fights anyone who attacks", &Roam};
const ScriptStep s_collect{"collect", "SECONDS", "the hero runs from one pickup to the next", &Collect};
const ScriptStep s_shootRobbers{"shootRobbers", "SECONDS", "the hero shoots the robbers at the shooting range",
                                &ShootRobbers};
const ScriptStep s_cheerUp{"cheerUp", "SECONDS",
                           "the hero runs from one bored person to the next and throws disco balls at them", &CheerUp};
const ScriptStep s_lookAt{"lookAt", "X Y Z", "turns the crosshair to that point, with the mouse", &LookAtPlace};
const ScriptStep s_fight{"fight", "[RADIUS] [SECONDS]",
                         "fights with whatever the hero has in his hands until nobody within this distance is left "
                         "standing; if he loses, he comes back and tries again",
                         &Fight};
const ScriptStep s_killNear{"killNear", "[RADIUS]", "kills everyone within this distance who is hostile to the hero",
                            &KillNear};
const ScriptStep s_takeCar{"takeCar", "", "the hero runs to the nearest car and gets in", &TakeNearestCar};
const ScriptStep s_walkTo{"walkTo", "X Z [ACTION]…", "the hero finds his way there, with these buttons down", &Walk};
const ScriptStep s_follow{"follow", "[ACTION]…", "the hero follows the route on the map, with these buttons down",
                          &Follow};

}  // namespace
}  // namespace game
