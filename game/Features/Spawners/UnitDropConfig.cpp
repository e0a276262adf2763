#include "game/Features/Spawners/UnitDropConfig.h"

#include "engine/storage/Content.h"
#include "game/Units/CoreUnit/Attributes/Conditions.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Velmora/Common/Metagame/Core/IContent.h"

namespace game {

DESCRIBE(DropConfig, Content, DropContainerID, dropChance)
DESCRIBE(UnitDropConfig, maxDropItemsAmount, baseDrop, nonDroppableWeaponSet, ignoreDropAttributeSet)

DropConfig DropConfig::Clone() const {
    DropConfig copy;
    copy.SetDropChance(DropChance());
    copy.DropContainerID = DropContainerID;
    copy.Content = Content ? std::dynamic_pointer_cast<IWorldLootContent>(Content->Clone()) : nullptr;
    return copy;
}

}  // namespace game
