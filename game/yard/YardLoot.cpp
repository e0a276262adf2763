// Lets play scripts place or throw loot.
#include "engine/base/Errors.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/world/loot/ISpawnLootManager.h"
#include "game/world/loot/StaticCollectables.h"
#include "game/world/loot/WorldLoot.h"

namespace game {
namespace {

// Two script steps put out loot, and both read the kind from text 0 and the amount from number 1.
// PutLoot builds the content itself and uses a temporary scene object to carry the position into
// the spawn call, destroying it right after. ThrowLoot starts from the hero's transform and takes
// its pickup from a pool.
Task<> PutLoot(ScriptArguments arguments) {
    const int amount = static_cast<int>(arguments.Number(1));
    const std::string kind = arguments.Text(0);
    std::shared_ptr<IWorldLootContent> content;
    if (kind == "Cash") content = std::make_shared<ResourceContent>(std::make_shared<Cash>(amount));
    if (kind == "Heal") content = std::make_shared<HealContent>(amount);
    SceneObject* place = SceneObject::Create("YardLoot");
    // The script gives only X and Z. The height comes from the hero, so the loot is put at his
    // level: if he is at y = 2, it appears at y = 2.1.
    const float floor = Query::Game().Resolve<IPlayerProvider>()->Player()->Body()->Position().y;
    place->GetTransform().SetPosition({arguments.Number(2), floor + 0.1f, arguments.Number(3)});
    StaticCollectables::Spawn(*Query::Game().Resolve<ISpawnLootManager>(), content.get(), &place->GetTransform(), true);
    place->Destroy();
    co_return;
}

/// Uses pools that only the yard needs: "BouncingCash" is left to physics, "TossedCash" flies along an authored arc,
/// and "Piece", which stands for cash, returns to the thrower.
Task<> ThrowLoot(ScriptArguments arguments) {
    Transform* hero = Query::Game().Resolve<IPlayerProvider>()->Player()->Body()->Transform();
    const std::string kind = arguments.Text(0);
    auto& loot = *Query::Game().Resolve<ISpawnLootManager>();
    if (kind == "Piece") {
        const auto* pieces = Assets::Load<WorldLootParticlesConfig>("WorldLootParticlesConfig");
        // The particle is chosen by the key for one unit of cash, and this path returns without
        // reading the amount.
        loot.SpawnThrowable<WorldLoot>(pieces->GetResourceParticleKey(Cash(1)), hero);
        co_return;
    }
    auto* pickup = loot.SpawnThrowable<CollectableLoot>(kind, hero);
    // The kind is used as the pool's name, so a misspelt one ends here, before Setup would go
    // through a null pointer.
    if (pickup == nullptr) throw ArgumentError("There is no pool named " + kind);
    pickup->Setup(std::make_shared<ResourceContent>(std::make_shared<Cash>(static_cast<int>(arguments.Number(1)))),
                  true);
}

const ScriptStep s_throw{"yardThrowLoot", "BouncingCash|TossedCash|Piece AMOUNT", "the hero throws out some loot",
                         &ThrowLoot};
const ScriptStep s_loot{"yardLoot", "Cash|Heal AMOUNT X Z", "puts something to pick up", &PutLoot};

}  // namespace
}  // namespace game
