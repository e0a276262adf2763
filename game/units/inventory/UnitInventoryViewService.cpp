#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/metagame/clothes/IUnitInventoryViewConfiguration.h"
#include "game/metagame/clothes/UnitInventorySetConfig.h"
#include "game/metagame/clothes/UnitInventoryViewConfig.h"
#include "game/units/inventory/IUnitInventoryService.h"
#include "game/units/inventory/UnitInventoryConfiguration.h"

namespace game {
namespace {

class UnitInventoryViewService final : public Implements<IUnitInventoryViewService> {
public:
    UnitInventoryViewService(IUnitInventoryConfiguration* unitInventoryConfiguration,
                             IUnitInventoryViewConfiguration* unitInventoryViewConfiguration,
                             IUnitInventoryObtainService* unitInventoryObtainService)
        : _unitInventoryConfiguration(unitInventoryConfiguration),
          _unitInventoryViewConfiguration(unitInventoryViewConfiguration),
          _unitInventoryObtainService(unitInventoryObtainService) {}

    std::vector<UnitInventoryViewInfo> GetUnitInventoryViewInfosByType(CustomizationItemType type) const override {
        std::vector<UnitInventoryViewInfo> infos;
        for (const IUnitInventoryItemConfig* item : _unitInventoryConfiguration->GetInventoryItemsByType(type)) {
            const CustomizationItemId id(item->Id());
            const UnitInventoryItemViewConfig* view = _unitInventoryViewConfiguration->GetViewConfig(id);
            if (view == nullptr) continue;  // not for sale
            UnitInventoryViewInfo info{.Id = view->Id,
                                       .Rarity = view->Rarity,
                                       .Title = view->Title,
                                       .Description = view->Description,
                                       .Price = view->Price,
                                       .IconId = view->IconId,
                                       .AvailabilityCondition = view->AvailabilityCondition};
            info.IsAvailable = _unitInventoryObtainService->IsAvailable(id, view->AvailabilityCondition.get());
            info.IsObtained = _unitInventoryObtainService->IsObtained(id);
            infos.push_back(std::move(info));
        }
        return infos;
    }

private:
    IUnitInventoryConfiguration* _unitInventoryConfiguration;
    IUnitInventoryViewConfiguration* _unitInventoryViewConfiguration;
    IUnitInventoryObtainService* _unitInventoryObtainService;
};

}  // namespace

BINDING(UnitInventoryViewService) { builder.BindInterfacesTo<UnitInventoryViewService>(); }

}  // namespace game
