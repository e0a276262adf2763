#include "game/units/damage/DamageHandlerFactory.h"

#include "game/common/configs/ConfigProviderService.h"
#include "game/units/damage/IDamageHandler.h"
#include "game/units/damage/UnitDamageHandlersConfig.h"

namespace game {

std::shared_ptr<IDamageHandler> DamageHandlerFactory::CreateChain() const {
    std::shared_ptr<IDamageHandler> head;
    IDamageHandler* last = nullptr;
    for (const auto& builder : _configProviderService->Get<UnitDamageHandlersConfig>()->Handlers) {
        std::shared_ptr<IDamageHandler> handler = builder->Build(*_objectResolver);
        IDamageHandler* added = handler.get();
        if (last == nullptr) {
            head = std::move(handler);
        } else {
            last->SetNextHandler(std::move(handler));
        }
        last = added;
    }
    return head;
}

}  // namespace game
