#include "game/Velmora/Common/Metagame/Configuration/CashIconConfiguration.h"

#include "engine/base/Errors.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/Progressions/CashIconConfig.h"

namespace game {

BINDING(CashIconConfiguration) { builder.BindInterfacesTo<CashIconConfiguration>(); }

SpriteAssetId CashIconConfiguration::GetCashIcon(float amount) const {
    const auto& icons = Config().CashIconSet->Items;
    if (icons.empty()) throw InvalidOperationError("Sequence contains no elements");
    std::size_t next = 1;
    while (next < icons.size() && amount >= static_cast<float>(icons[next].MinAmount)) ++next;
    return icons[next - 1].IconId;
}

}  // namespace game
