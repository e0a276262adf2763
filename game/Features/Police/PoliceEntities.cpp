#include "game/Features/Police/PoliceEntities.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Ref.h"
#include "game/Features/DynamicObjects/DynamicObjectGroups.h"
#include "game/Features/SceneGrid/ISceneGrid.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/DeathListener/IDeathHandler.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/Factory/IUnitFactory.h"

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

namespace {

/// An officer on foot. Once dead he leaves as soon as his death has been shown.
class PoliceUnitEntity final : public Implements<IPoliceEntity> {
public:
    PoliceUnitEntity(IUnit* unit, PoliceCategoryId category, NpcDynamicObjectGroup* npcGroup, IUnitFactory* unitFactory)
        : _unit(unit), _category(std::move(category)), _npcGroup(npcGroup), _unitFactory(unitFactory) {
        _unit->DeathHandler()->OnDeathFinished().Add({this, &PoliceUnitEntity::OnDeathFinished});
    }
    Event<IPoliceEntity*>& OnDeactivated() override { return _onDeactivated; }
    const PoliceCategoryId& Category() const override { return _category; }
    Vector3 Position() const override { return _unit ? _unit->Body()->Position() : Vector3{0}; }
    void Deactivate() override {
        const auto self = shared_from_this();
        CallDeactivate();
        if (_unit && _npcGroup != nullptr) _npcGroup->TryInsert(_unit.Get());
    }
    void Despawn() override {
        const auto self = shared_from_this();
        CallDeactivate();
        if (_unit) _unitFactory->Return(_unit.Get());
    }
    OrderedMap<PoliceCategoryId, int>& CountsIn(PoliceWaveCompositionConfig& composition) const override {
        return composition.unitsConfig;
    }

private:
    void OnDeathFinished(IUnit*) { Despawn(); }
    void CallDeactivate() {
        if (_unit) _unit->DeathHandler()->OnDeathFinished().Remove({this, &PoliceUnitEntity::OnDeathFinished});
        _onDeactivated(this);
    }

    Ref<IUnit> _unit;  // gone when its scene is
    PoliceCategoryId _category;
    NpcDynamicObjectGroup* _npcGroup;
    IUnitFactory* _unitFactory;
    Event<IPoliceEntity*> _onDeactivated;
};

class PoliceEntityRegistry final : public Implements<IPoliceEntityRegistry, INeedInitialize> {
public:
    PoliceEntityRegistry(IDynamicObjectsService* dynamicObjects, IUnitFactory* unitFactory,
                         IPoliceEntityStorage* entityStorage)
        : _dynamicObjects(dynamicObjects), _unitFactory(unitFactory), _entityStorage(entityStorage) {}
    void Initialize() override {
        _npcGroup =
            dynamic_cast<NpcDynamicObjectGroup*>(_dynamicObjects->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    }
    void Register(IUnit* unit, const PoliceCategoryId& category) override {
        if (unit->IsPlayer()) return;
        _entityStorage->AddEntity(std::make_shared<PoliceUnitEntity>(unit, category, _npcGroup, _unitFactory));
    }

private:
    IDynamicObjectsService* _dynamicObjects;
    IUnitFactory* _unitFactory;
    IPoliceEntityStorage* _entityStorage;
    NpcDynamicObjectGroup* _npcGroup = nullptr;
};

}  // namespace

BINDING(PoliceEntityRegistry) { builder.BindInterfacesTo<PoliceEntityRegistry>(); }

}  // namespace game
