/*
 * Makes units walk in circles and fills the yard with such walkers. Bring spawns the units in
 * rings and gives each its circle, which OnUpdate then follows by steering a little along it and a
 * little towards it. A script step calls Bring, and a query of the same name reports how the crowd
 * is doing.
 */
#include "game/Yard/YardWalker.h"

#include <algorithm>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Scene.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Movement/IUnitMovement.h"
#include "game/Units/Factory/BaseNpcBlueprint.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/Factory/NpcInitializeActions.h"
#include "game/Units/IUnitsDatabase.h"
#include "game/Units/UnitPreset.h"

namespace game {

DESCRIBE(YardWalker, Middle, Radius, Runs)

void YardWalker::OnUpdate() {
    IUnit* unit = Object().Get<IUnit>();
    // Leaves the unit alone until it is active.
    if (unit == nullptr || !unit->IsActive()) return;
    Vector3 out = GetTransform().Position() - Middle;
    // Height must not count, or a slope would change the distance from the middle.
    out.y = 0;
    float distance = Length(out);
    // Too near the middle there is no usable direction, so any fixed one will do.
    if (distance < 0.1f) out = {1, 0, 0};
    out = Normalized(out);
    // Along the circle, and back to it when he is off.
    Vector3 way = Vector3(out.z, 0, -out.x) + out * std::clamp((Radius - distance) * 0.5f, -1.0f, 1.0f);
    // With Radius 6, a unit at 6 m goes straight along the circle. At 5 m half a part outwards is
    // added, and from 4 m inwards a whole part, which makes 45 degrees. Normalizing keeps that
    // correction from changing the pace, which is full for runners and half for the others.
    way = Normalized(way) * (Runs ? 1.0f : 0.5f);
    unit->Movement()->MoveAndLook({way.x, way.z}, {way.x, way.z});
}

void YardWalker::Bring(int count) {
    const std::array presets{"Builder", "Clerk", "Student", "Shopper", "Pensioner", "Thug", "Officer"};
    IObjectResolver& game = Query::Game();
    auto* factory = game.Resolve<IUnitFactory>();
    auto* units = game.Resolve<IUnitsDatabase>();
    for (int i = 0; i < count; ++i) {
        // Rings of up to 12, 2 m apart.
        const float radius = 4 + 2 * static_cast<float>(i / 12);
        // Unit 13 is in the second ring: 13 / 12 = 1 gives a radius of 6 m, and 13 % 12 = 1 gives
        // 30 degrees.
        const float turn = 30 * static_cast<float>(i % 12);
        const Vector3 middle{0, 0, -2};
        const Vector3 place = middle + AngleAxis(turn, {0, 1, 0}) * Vector3(radius, 0.1f, 0);
        BaseNpcBlueprint blueprint;
        // The presets repeat after seven, so unit 7 is a Builder again.
        blueprint.SetUnit(*units->Get(UnitId(presets.at(static_cast<std::size_t>(i) % presets.size()))))
            .SetPositionAndRotation(place, AngleAxis(turn + 180, {0, 1, 0}))
            .AddAction(std::make_shared<DisableNpcInitializeAction>())
            .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
        IUnit* unit = factory->SpawnNpc(blueprint);
        // A unit that already has a walker keeps it and gets new values.
        auto* walker = unit->Body()->Transform()->Object().GetOrAdd<YardWalker>();
        walker->Middle = middle;
        walker->Radius = radius;
        // Units 2, 5, 8 and so on run.
        walker->Runs = i % 3 == 2;
    }
}

namespace {

Task<> BringPeople(ScriptArguments arguments) {
    YardWalker::Bring(static_cast<int>(arguments.Number(0)));
    co_return;
}

std::string DescribePeople(IObjectResolver&, std::string_view) {
    int walking = 0, fallen = 0, count = 0;
    for (YardWalker* walker : Scene::FindAll<YardWalker>()) {
        const IUnitBody& body = *walker->Object().Get<IUnit>()->Body();
        ++count;
        if (Length(body.Velocity()) > 0.8f) ++walking;
        // Outside this band of heights a unit has sunk through the ground or been thrown up from
        // it; the report calls it lost.
        if (body.Position().y < -0.5f || body.Position().y > 1) ++fallen;
    }
    return "{\"count\": " + std::to_string(count) + ", \"walking\": " + std::to_string(walking) +
           ", \"lost\": " + std::to_string(fallen) + "}";
}

// The step and the query share a name: one brings people, the other tells what became of them.
const ScriptStep s_people{"yardPeople", "COUNT", &BringPeople};
const Query s_crowd{"yardPeople", &DescribePeople};

}  // namespace
}  // namespace game
