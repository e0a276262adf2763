#include "game/common/Binding.h"
#include "game/ui/nicknames/INicknameObject.h"
#include "game/ui/nicknames/NicknameConfiguration.h"
#include "game/units/IUnit.h"
#include "game/units/animator/UnitHead.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

class UnitNicknameObject final : public Lifetime, public INicknameObject {
public:
    UnitNicknameObject(IUnit* unit, Vector3 offset, std::string name)
        : _unit(unit), _head(unit), _offset(offset), _nickname(std::move(name)) {
        StoreListener(unit->State()->Attributes()->Subscribe(
            UnitAttributesUtility::Invisible,
            {this, [this](bool isInvisible, IUnit*) { _isInvisible.SetValue(isInvisible); }}));
    }
    bool IsPlayer() const override { return _unit && _unit->IsPlayer(); }
    IReadOnlyReactiveProperty<Vector3>& Position() override { return _position; }
    IReadOnlyReactiveProperty<std::string>& Nickname() override { return _nickname; }
    IReadOnlyReactiveProperty<bool>& IsInvisible() override { return _isInvisible; }
    void StoreListener(Subscription listener) override { _listeners.Add(std::move(listener)); }
    void Dispose() override { _listeners.Clear(); }
    void Update() override { _position.SetValue(_head.FindPosition() + _offset); }

private:
    Ref<IUnit> _unit;
    UnitHead _head;
    Vector3 _offset;
    ReactiveProperty<Vector3> _position{Vector3{0}};
    ReactiveProperty<bool> _isInvisible;
    ReactiveProperty<std::string> _nickname;
    Subscriptions _listeners;
};

class NicknameObjectFactory final : public Implements<INicknameObjectFactory> {
public:
    explicit NicknameObjectFactory(INicknameObjectConfigurations* configurations) : _configurations(configurations) {}
    std::shared_ptr<INicknameObject> Create(IUnit* unit, const std::string& name) override {
        return MakeShared<UnitNicknameObject>(unit, _configurations->UnitHeadOffset(), name);
    }

private:
    INicknameObjectConfigurations* _configurations;
};

class NicknameObjectProvider final : public Implements<INicknameObjectStorage, INicknameObjectProvider, ITickable> {
public:
    IReadOnlyReactiveCollection<std::shared_ptr<INicknameObject>>& ObjectSet() override { return _objectSet; }
    void Add(std::shared_ptr<INicknameObject> nicknameObject) override { _objectSet.Add(std::move(nicknameObject)); }
    void Remove(std::shared_ptr<INicknameObject> nicknameObject) override {
        _objectSet.Remove(nicknameObject);
        nicknameObject->Dispose();
    }
    void Tick() override {
        for (std::size_t i = 0; i < _objectSet.Items().size(); ++i) _objectSet.Items()[i]->Update();
    }

private:
    ReactiveCollection<std::shared_ptr<INicknameObject>> _objectSet;
};

}  // namespace

BINDING(NicknameObjectFactory) { builder.BindInterfacesTo<NicknameObjectFactory>(); }
BINDING(NicknameObjectProvider) { builder.BindInterfacesTo<NicknameObjectProvider>(); }

}  // namespace game
