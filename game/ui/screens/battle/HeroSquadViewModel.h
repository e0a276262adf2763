#pragma once
#include <memory>
#include <string>

#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Type.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct HealthBarConfiguration;

enum class HeroSquadMemberLook { Selected, Active, Dead };
DESCRIBE_ENUM(HeroSquadMemberLook, Selected, Active, Dead)
enum class HeroSquadMemberUltimate { NotObtained, Active, ReadyToUse };
DESCRIBE_ENUM(HeroSquadMemberUltimate, NotObtained, Active, ReadyToUse)
struct HeroSquadMemberViewModel : ComponentViewModelBase {
    ReactiveProperty<Sprite> Icon;
    ReactiveProperty<std::string> Name;  // a term
    ReactiveProperty<bool> IsVisible;
    ReactiveProperty<const game::HealthBarConfiguration*> HealthBarConfiguration;
    ReactiveProperty<HeroSquadMemberLook> State;
    ReactiveProperty<float> Health;       // 0 to 1
    ReactiveProperty<float> AttackPower;  // 0 to 1, how charged the ultimate is
    ReactiveProperty<HeroSquadMemberUltimate> Ultimate;
    NotifyCommand<HeroSquadMemberViewModel*> TrySelect;
};
struct HeroSquadViewModel : ComponentViewModelBase {
    ReactiveCollection<std::shared_ptr<HeroSquadMemberViewModel>> Members;
};

}  // namespace game
