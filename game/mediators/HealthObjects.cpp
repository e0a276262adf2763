#include <map>

#include "engine/loop/Waits.h"
#include "engine/ui/Canvas.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/common/Binding.h"
#include "game/ui/health/HealthObjectConfigurations.h"
#include "game/ui/health/IHealthObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/UnitHead.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/shooting/aim/IAimTarget.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/HealthSystem.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/damage/VehicleDestroyableObject.h"

namespace game {
namespace {

class AbstractHealthObject : public Lifetime, public IHealthObject {
public:
    IReadOnlyReactiveProperty<Vector3>& Position() override { return _position; }
    IReadOnlyReactiveProperty<float>& MaxHealth() override { return _maxHealth; }
    IReadOnlyReactiveProperty<float>& CurrentHealth() override { return _currentHealth; }
    IReadOnlyReactiveProperty<bool>& IsActive() override { return _isActive; }
    IReadOnlyReactiveProperty<bool>& IsInvisible() override { return _isInvisible; }
    void StoreListener(Subscription listener) override { _listeners.Add(std::move(listener)); }
    void Dispose() override { _listeners.Clear(); }

protected:
    ReactiveProperty<Vector3> _position{Vector3{0}};
    ReactiveProperty<float> _maxHealth, _currentHealth;
    ReactiveProperty<bool> _isActive, _isInvisible;

private:
    Subscriptions _listeners;
};

/// The health bar of a unit: shown while it is hurt and alive.
class UnitHealthObject final : public AbstractHealthObject {
public:
    UnitHealthObject(IUnit* unit, Vector3 offset) : _head(unit), _offset(offset) {
        _maxHealth.SetValue(unit->Health()->MaxHp());
        StoreListener(unit->Health()->ReactiveHealth().Subscribe(
            {this, [this](int health) {
                 _currentHealth.SetValue(static_cast<float>(health));
                 _isActive.SetValue(_currentHealth.Value() < _maxHealth.Value());
                 if (health <= 0) HideSoon().Forget();
             }}));
        StoreListener(unit->State()->Attributes()->Subscribe(
            UnitAttributesUtility::Invisible,
            {this, [this](bool isInvisible, IUnit*) { _isInvisible.SetValue(isInvisible); }}));
    }
    HealthObjectKind Kind() const override { return HealthObjectKind::Unit; }
    void Update() override { _position.SetValue(_head.FindPosition() + _offset); }

private:
    /// Leaves time to see that the bar is empty.
    Task<> HideSoon() {
        co_await Seconds{0.6f};
        if (_currentHealth.Value() <= 0) _isActive.SetValue(false);
    }

    UnitHead _head;
    Vector3 _offset;
};

/// The health bar of a car or a barrel.
class ThingHealthObject final : public AbstractHealthObject {
public:
    ThingHealthObject(HealthObjectKind kind, Transform* anchor, Vector3 offset, float showHealthLessValue)
        : _kind(kind),
          _anchor(anchor),
          _thing(anchor->Object().Get<DestroyableProps>()),
          _offset(offset),
          _showHealthLessValue(showHealthLessValue) {
        StoreListener(_thing->OnChangeHealth().Subscribe({this, &ThingHealthObject::UpdateHealth}));
        UpdateHealth();
    }
    HealthObjectKind Kind() const override { return _kind; }
    void Update() override {
        if (_anchor) _position.SetValue(_anchor->Position() + _offset);
    }

private:
    void UpdateHealth() {
        _maxHealth.SetValue(_thing->MaxHealth());
        _currentHealth.SetValue(_thing->CurrentHealth());
        if (_thing->CurrentHealthNormalized() < _showHealthLessValue) _isActive.SetValue(true);
    }

    HealthObjectKind _kind;
    Ref<Transform> _anchor;
    DestroyableProps* _thing;
    Vector3 _offset;
    float _showHealthLessValue;
};

class HealthObjectFactory final : public Implements<IHealthObjectFactory> {
public:
    explicit HealthObjectFactory(IHealthObjectConfigurations* configurations) : _configurations(configurations) {}
    std::shared_ptr<IHealthObject> Create(IUnit* unit) override {
        return MakeShared<UnitHealthObject>(unit, _configurations->UnitHeadOffset());
    }
    std::shared_ptr<IHealthObject> Create(ICarAI* carAI) override {
        constexpr float Always = 1.1f;
        return MakeShared<ThingHealthObject>(HealthObjectKind::Vehicle, carAI->State().Body.Get(),
                                             _configurations->VehicleHealthBarOffset(), Always);
    }
    std::shared_ptr<IHealthObject> Create(IAimTarget* aimTarget) override {
        constexpr float Never = 0;
        return MakeShared<ThingHealthObject>(HealthObjectKind::Barrel, aimTarget->Transform(),
                                             _configurations->VehicleHealthBarOffset(), Never);
    }

private:
    IHealthObjectConfigurations* _configurations;
};

/// Keeps all health bars with their owners: moves them once a frame, before the windows are laid out.
class HealthObjectProvider final : public Implements<IHealthObjectProvider, IHealthObjectStorage, IInitializable> {
public:
    IReadOnlyReactiveCollection<std::shared_ptr<IHealthObject>>& ObjectsWithHealth() override {
        return _objectsWithHealth;
    }
    void Add(std::shared_ptr<IHealthObject> healthObject) override { _objectsWithHealth.Add(std::move(healthObject)); }
    void Remove(std::shared_ptr<IHealthObject> healthObject) override {
        _objectsWithHealth.Remove(healthObject);
        healthObject->Dispose();
    }
    void Initialize() override { _layouts = Canvas::WillLayout().Subscribe({this, &HealthObjectProvider::Update}); }

private:
    void Update() {
        for (std::size_t i = 0; i < _objectsWithHealth.Items().size(); ++i) _objectsWithHealth.Items()[i]->Update();
    }

    ReactiveCollection<std::shared_ptr<IHealthObject>> _objectsWithHealth;
    Subscription _layouts;
};

/// Health bars for people who are hurt or fighting the player.
class NpcHealthController final : public Implements<IInitializable, IDisposable> {
public:
    NpcHealthController(INpcProvider* npcProvider, IHealthObjectFactory* factory, IHealthObjectStorage* storage)
        : _npcProvider(npcProvider), _factory(factory), _storage(storage) {}
    void Initialize() override {
        for (auto* list : {&_npcProvider->ActiveEnemy(), &_npcProvider->TakingDamageNpc()}) {
            _disposables.Add(
                list->OnAdd().Subscribe({this, [this](std::size_t, NpcController* const& npc) { Add(npc->Unit()); }}));
            _disposables.Add(list->OnRemove().Subscribe(
                {this, [this](std::size_t, NpcController* const& npc) { Remove(npc->Unit()); }}));
        }
    }
    void Dispose() override { _disposables.Clear(); }

private:
    void Add(IUnit* unit) {
        std::shared_ptr<IHealthObject>& healthObject = _healthObjects[unit];
        if (healthObject != nullptr) return;
        healthObject = _factory->Create(unit);
        _storage->Add(healthObject);
    }
    void Remove(IUnit* unit) {
        const auto found = _healthObjects.find(unit);
        if (found == _healthObjects.end()) return;
        _storage->Remove(found->second);
        _healthObjects.erase(found);
    }

    INpcProvider* _npcProvider;
    IHealthObjectFactory* _factory;
    IHealthObjectStorage* _storage;
    std::map<IUnit*, std::shared_ptr<IHealthObject>> _healthObjects;
    Subscriptions _disposables;
};

}  // namespace

BINDING(HealthObjectFactory) { builder.BindInterfacesTo<HealthObjectFactory>(); }
BINDING(HealthObjectProvider) { builder.BindInterfacesTo<HealthObjectProvider>(); }
BINDING(NpcHealthController) { builder.BindInterfacesTo<NpcHealthController>(); }

}  // namespace game
