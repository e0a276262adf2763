// The hero's inventory in the yard, and what he wears from it, apart from the game's own weapons and clothes.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "game/common/StringDataSourceAttribute.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/inventory/IInventory.h"
#include "game/units/inventory/Item.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// A helmet lamp that is on while somebody wears it.
class YardHeadlamp : public Component, public IEquipment {
public:
    const Item* ReferenceItem() const override { return _item; }
    void OnEquip(const Item* item) override { Wear(item); }
    void OnUnequip(const Item* /*item*/) override { Wear(nullptr); }

private:
    // Both callbacks end here, so the lamp is lit exactly while _item is set. Lamp must have been
    // assigned by then.
    void Wear(const Item* item) {
        _item = item;
        Lamp->SetActive(item != nullptr);
    }

    SceneObject* Lamp = nullptr;
    const Item* _item = nullptr;
    DESCRIBED(YardHeadlamp)
};
DESCRIBE(YardHeadlamp, Lamp)

/// One place on a body. Equipment worn there is attached to its bone.
class EquipmentSlot final : public IEquipmentSlot {
public:
    // Keeps references to the config, the assets and the factory, which must all outlive the slot.
    // The bone is held by Ref and checked before use, as the body may disappear earlier.
    EquipmentSlot(const EquipmentSlotConfig& config, Transform& bone, const IAssetDatabase& assets,
                  IGameObjectFactory& objects)
        : _config(config), _bone(&bone), _assets(assets), _objects(objects) {}
    // Takes the item off, so that its object does not stay on the body after the slot is gone.
    ~EquipmentSlot() override {
        if (_item != nullptr) Unequip(_item);
    }

    Event<const Item*>& OnEquip() override { return _onEquip; }
    Event<const Item*>& OnUnequip() override { return _onUnequip; }
    std::span<const ItemType> AvailableTypes() const override { return _config.availableTypes; }
    bool IsEquipped() const override { return _item != nullptr; }
    bool TryEquip(const Item* item) override {
        const ItemProperties& properties = item->Properties();
        const bool fits = std::ranges::find(_config.availableTypes, properties.Type) != _config.availableTypes.end();
        // Refuses before anything has changed: the slot is taken, the item cannot be worn or is of
        // another type, or the bone is gone.
        if (IsEquipped() || !properties.Equipable || !fits || !_bone) return false;
        // Set before the callbacks, so that they already see the slot as equipped.
        _item = item;
        _worn = _objects.Instantiate(_assets.GetGameObject(item->BaseObject()), _bone.Get());
        // Equipment code is optional: an object without IEquipment just hangs on the bone.
        if (auto* equipment = _worn->Get<IEquipment>()) equipment->OnEquip(item);
        _onEquip(item);
        return true;
    }
    void Unequip(const Item* item) override {
        // Makes it harmless to offer an item to every slot, as RemoveItem does; only the one that
        // wears it reacts.
        if (item != _item) return;
        // Cleared before the callbacks, so a nested call for the same item stops at the check
        // above.
        _item = nullptr;
        // The worn object may already have been destroyed together with the body. Listeners are
        // still told below.
        if (_worn) {
            if (auto* equipment = _worn->Get<IEquipment>()) equipment->OnUnequip(item);
            _objects.Destroy(_worn.Get());
        }
        _onUnequip(item);
    }
    const Item* Worn() const { return _item; }

private:
    const EquipmentSlotConfig& _config;
    Ref<Transform> _bone;
    const IAssetDatabase& _assets;
    IGameObjectFactory& _objects;
    const Item* _item = nullptr;
    Ref<SceneObject> _worn;
    Event<const Item*> _onEquip, _onUnequip;
};

// Holds the items and owns the slots. _slots repeats the pointers of _owned in the same order,
// because the interface hands out a span of plain pointers. Items are not owned and must outlive
// the inventory.
class Inventory final : public IInventory {
public:
    Inventory(int capacityLimit, std::vector<std::unique_ptr<EquipmentSlot>> slots)
        : _capacityLimit(capacityLimit), _owned(std::move(slots)) {
        for (const auto& slot : _owned) _slots.push_back(slot.get());
    }
    std::span<const Item* const> Items() const override { return _items; }
    std::span<IEquipmentSlot* const> Slots() const override { return _slots; }
    void AddItem(const Item* item) override {
        // A negative limit means no limit. With a limit of 3 the fourth item throws, and with 0
        // the first one does.
        if (_capacityLimit >= 0 && static_cast<int>(_items.size()) >= _capacityLimit) {
            throw InvalidOperationError("There is no room for " + item->Id().Text());
        }
        _items.push_back(item);
    }
    void RemoveItem(const Item* item) override {
        // Takes the item off first, so that nothing removed stays worn. The erase below drops
        // every entry of the same item.
        for (IEquipmentSlot* slot : _slots) slot->Unequip(item);
        std::erase(_items, item);
    }
    bool TryEquip(const Item* item, IEquipmentSlot* slot) override {
        // Only something carried can be worn. A slot's own TryEquip does not check this, so equip
        // through the inventory.
        return std::ranges::find(_items, item) != _items.end() && slot->TryEquip(item);
    }

private:
    int _capacityLimit;
    std::vector<std::unique_ptr<EquipmentSlot>> _owned;
    std::vector<IEquipmentSlot*> _slots;
    std::vector<const Item*> _items;
};

// Finds the bone whose HumanBone name equals the place's text exactly; a place with any other name
// throws. The unit needs an animator that has this bone.
Transform& BoneOf(const IUnit& unit, const EquipmentHolderPointId& place) {
    for (const EnumValue& bone : TypeOf<HumanBone>().Values()) {
        if (bone.Name == place.Text()) return *unit.Animator()->GetBone(static_cast<HumanBone>(bone.Value));
    }
    throw KeyNotFoundError("Nothing can be worn at " + place.Text());
}

// Builds inventories for the player's body and keeps one of its own, which Wear changes. Construct
// must have supplied the services before the first Build.
class YardBackpack : public Component, public IInventoryFactory {
public:
    void Construct(IPlayerProvider* playerProvider, IInventoryConfiguration* configuration, IAssetDatabase* assets,
                   IGameObjectFactory* objects) {
        _playerProvider = playerProvider;
        _configuration = configuration;
        _assets = assets;
        _objects = objects;
    }

    // Restores saved contents: carries all items first, then puts on the worn ones. Saved slot i
    // belongs to configured slot i, and indexOfItem counts within itemData. For example, slot 1
    // with indexOfItem 2 wears the third item in the second slot.
    std::shared_ptr<IInventory> Build(const InventoryData& data) override {
        std::vector<const Item*> items;
        for (const ItemData& item : data.itemData) items.push_back(Known->Get(item.id));
        auto inventory = Build(items);
        for (std::size_t i = 0; i < data.equipmentSlots.size(); ++i) {
            const EquipmentSlotData& slot = data.equipmentSlots[i];
            // An index outside the items throws. The result of TryEquip is ignored, so an item
            // that no longer fits is still carried but not worn. Filled slots must not outnumber
            // the configured ones.
            if (slot.hasItem) inventory->TryEquip(items.at(slot.indexOfItem), inventory->Slots()[i]);
        }
        return inventory;
    }
    std::shared_ptr<IInventory> Build(std::span<const Item* const> items) override {
        const InventoryConfig& config = *_configuration->GetConfig();
        std::vector<std::unique_ptr<EquipmentSlot>> slots;
        for (const EquipmentSlotConfig& slot : config.slots) {
            // Binds the slots to the body the player has now, so a player must exist at this
            // point.
            Transform& bone = BoneOf(*_playerProvider->Player(), slot.HolderId);
            slots.push_back(std::make_unique<EquipmentSlot>(slot, bone, *_assets, *_objects));
        }
        auto inventory = std::make_shared<Inventory>(config.capacityLimit, std::move(slots));
        // Throws when there are more items than the configured capacity.
        for (const Item* item : items) inventory->AddItem(item);
        return inventory;
    }

    /// Puts the item on where it fits, or takes it off.
    void Wear(const ItemId& id) {
        const Item* item = Known->Get(id);
        if (item == nullptr) throw KeyNotFoundError("Unknown item " + id.Text());
        if (_inventory == nullptr) _inventory = Build(Contents);
        const auto slots = _inventory->Slots();
        // The cast holds because Build creates every slot as an EquipmentSlot. Another
        // implementation of IEquipmentSlot in this inventory would break it.
        const auto worn = std::ranges::find(
            slots, item, [](const IEquipmentSlot* slot) { return static_cast<const EquipmentSlot*>(slot)->Worn(); });
        // A second call with the same item takes it off again.
        if (worn != slots.end()) return (*worn)->Unequip(item);
        // Stops at the first slot that accepts, so the order of the configured slots decides. It
        // also fails for a known item that is not in Contents, as the inventory equips only what
        // it carries.
        if (std::ranges::none_of(slots, [&](IEquipmentSlot* slot) { return _inventory->TryEquip(item, slot); })) {
            throw InvalidOperationError("There is no free place for " + id.Text());
        }
    }

protected:
    // Letting go of the last reference destroys the slots, and their destructors take off whatever
    // is worn.
    void OnDestroyed() override { _inventory = nullptr; }

private:
    const ItemsDatabase* Known = nullptr;
    InventoryData Contents;
    std::shared_ptr<IInventory> _inventory;  // made on first use
    IPlayerProvider* _playerProvider = nullptr;
    IInventoryConfiguration* _configuration = nullptr;
    IAssetDatabase* _assets = nullptr;
    IGameObjectFactory* _objects = nullptr;

    DESCRIBED(YardBackpack)
};
DESCRIBE(YardBackpack, Known, Contents)

Task<> Wear(ScriptArguments arguments) {
    auto* backpack = Scene::FindFirst<YardBackpack>();
    if (backpack == nullptr) throw InvalidOperationError("This is not the yard");
    backpack->Wear(ItemId(arguments.Text(0)));
    co_return;
}
/// The choices that an editor offers for where a backpack's slot can be.
std::vector<std::string> PlacesOf(std::span<const std::string> databases) {
    // Reads only the first name, so the list must not be empty.
    return Assets::Load<EquipmentHolderPointsDatabase>(databases.front())->Items;
}
// Exists for its initialiser, which registers PlacesOf during static initialisation.
const bool s_isOffered = StringDataSourceAttribute::Register(TypeOf<EquipmentSlotConfig>(), "HolderId", &PlacesOf);
std::vector<std::string> OfferPlaces(IObjectResolver&, std::string_view) {
    // Asks through the same attribute as an editor would, so the query and the editor offer the
    // same places.
    const std::vector<std::string> databases{"YardPlaces"};
    return StringDataSourceAttribute(TypeOf<EquipmentSlotConfig>(), "HolderId", databases).Data().value();
}
const Query s_places{"yardPlaces", "where something from the yard's backpack can be worn", &OfferPlaces};

const ScriptStep s_wear{"yardWear", "ITEM", "the hero puts on something from the yard's backpack, or takes it off",
                        &Wear};

}  // namespace
}  // namespace game
