#include "game/city/police/PoliceEntities.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/common/Binding.h"

namespace game {

BINDING(PoliceEntityStorage) { builder.BindInterfacesTo<PoliceEntityStorage>(); }

void PoliceEntityStorage::AddEntity(std::shared_ptr<IPoliceEntity> entity) {
    if (std::find(_entitySet.begin(), _entitySet.end(), entity) != _entitySet.end()) {
        throw InvalidOperationError("Attempt add police entity to storage twice");
    }
    _entitySet.push_back(entity);
    entity->OnDeactivated().Add({this, &PoliceEntityStorage::Remove});
    ++entity->CountsIn(_currentComposition)[entity->Category()];
    _onUpdateComposition();
}

void PoliceEntityStorage::Remove(IPoliceEntity* entity) {
    const auto listed =
        std::find_if(_entitySet.begin(), _entitySet.end(), [entity](const auto& one) { return one.get() == entity; });
    if (listed == _entitySet.end()) {
        throw InvalidOperationError("Attempt remove police entity from storage twice");
    }
    const std::shared_ptr<IPoliceEntity> removed = std::move(*listed);
    _entitySet.erase(listed);
    removed->OnDeactivated().Remove({this, &PoliceEntityStorage::Remove});
    auto& counts = removed->CountsIn(_currentComposition);
    if (int* count = counts.Find(removed->Category()); count != nullptr && --*count <= 0) {
        counts.Remove(removed->Category());
    }
    _onUpdateComposition();
}

}  // namespace game
