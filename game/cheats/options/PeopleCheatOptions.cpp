#include <algorithm>
#include <utility>

#include "engine/container/Implements.h"
#include "game/cheats/ICheatOptions.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/settings/CheatOptionInterfaces.h"
#include "game/common/settings/IPlayerUnitCheats.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/UnitPreset.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/inventory/IUnitInventoryService.h"
#include "game/units/minds/EnemyAISettings.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/shooting/WeaponsDatabase.h"
#include "game/units/shooting/controllers/PlayerWeaponController.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

/// The ids as texts, to choose from.
template <class Id> std::vector<std::string> TextsOf(const std::vector<Id>& ids) {
    std::vector<std::string> texts;
    for (const Id& id : ids) texts.emplace_back(id.Text());
    return texts;
}

class PlayerCheatOptions final : public Implements<ICheatOptions> {
public:
    PlayerCheatOptions(IPlayerUnitCheats* cheats, IPlayerProvider* players, SignalBus* signalBus)
        : _cheats(cheats), _players(players), _signalBus(signalBus) {}
    void AddToPanel() override {
        CheatPage(CheatCategory::Player, this)
            .Value(
                "PlayerCanTakeDamage", [this] { return _cheats->CanTakeDamage(); },
                [this](bool can) { _cheats->SetCanTakeDamage(can); })
            .Value(
                "GodModeActive", [this] { return _cheats->IsGodModeActive(); },
                [this](bool isActive) { _cheats->SetIsGodModeActive(isActive); })
            .Value(
                "IsEnabled", [this] { return _players->Player()->IsActive(); },
                [this](bool isOn) { _players->Player()->SetIsActive(isOn); })
            .Value("Health", _health)
            .Button("SetHealth", [this] { _players->Player()->State()->InitHealthLimit(_health); })
            .Button("RestartLevel",
                    [this] { _signalBus->Fire(MissionRestartSignal{MissionRestartReason::RestartMission}); })
            .Button("KillPlayer", [this] { Kill(); })
            .Button("ActiveRagdoll", [this] { _players->Player()->Animator()->Ragdoll()->Activate(); });
    }

private:
    void Kill() {
        _players->Player()->State()->Attributes()->TryApply(UnitAttributesUtility::Dying);
        _players->Player()->DeathHandler()->RequestDeath("CheatMenu");
    }
    IPlayerUnitCheats* _cheats;
    IPlayerProvider* _players;
    SignalBus* _signalBus;
    int _health = 1500;
};

class NpcCheatOptions final : public Implements<ICheatOptions> {
public:
    NpcCheatOptions(INpcCheatService* npcs, IUnitsDatabase* units, ISkinDatabase* skins, IAgentAiDatabase* behaviours,
                    IWeaponsDatabase* weapons)
        : _npcs(npcs), _units(units), _skins(skins), _behaviours(behaviours), _weapons(weapons) {}
    void AddToPanel() override {
        std::vector<std::string> units;  // without the heroes, who have no AI
        for (const UnitId& id : _units->UnitSet()) {
            if (!_units->Get(id)->agentBehaviourId.Text().empty()) units.emplace_back(id.Text());
        }
        if (!units.empty()) _unitId = units.front();
        const auto behaviours = [this] { return TextsOf(_behaviours->BehaviourSet()); };
        CheatPage(CheatCategory::Npc, this)
            .Choice("UnitId", _unitId, [units] { return units; })
            .Value("SetSkinId", _setsSkin)
            .Choice("SkinId", _skinId, [this] { return TextsOf(_skins->SkinSet()); })
            .Value("SetBehaviourId", _setsBehaviour)
            .Choice("BehaviourId", _behaviourId, behaviours)
            .Value("SetWeaponId", _setsWeapon)
            .Choice("WeaponId", _weaponId, [this] { return TextsOf(_weapons->WeaponSet()); })
            .Value("SetHealth", _setsHealth)
            .Value("Health", _health)
            .Button("Spawn", [this] { Spawn(); })
            .Button("CleanAll", [this] { _npcs->Clear(); })
            .Choice("GlobalBehaviourId", _globalBehaviourId, behaviours)
            .Button("SetBehaviourForAll", [this] { _npcs->SetAllBehaviours(AgentBehaviourId(_globalBehaviourId)); });
    }

private:
    void Spawn() {
        const UnitPreset* preset = _units->Get(UnitId(_unitId));
        if (preset == nullptr) throw KeyNotFoundError("There is no unit " + _unitId);
        BaseNpcBlueprint blueprint;
        blueprint.SetUnit(*preset);
        if (_setsSkin) blueprint.OverrideSkinId(SkinId(_skinId));
        if (_setsBehaviour) blueprint.OverrideAgentAiId(AgentBehaviourId(_behaviourId));
        if (_setsWeapon) blueprint.OverrideWeaponId(WeaponId(_weaponId));
        if (_setsHealth) blueprint.AddAction(std::make_shared<SetHealthNpcInitializeAction>(_health));
        blueprint.AddAction(std::make_shared<EnableNpcInitializeAction>(true));
        blueprint.AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
        _npcs->Spawn(blueprint);
    }
    INpcCheatService* _npcs;
    IUnitsDatabase* _units;
    ISkinDatabase* _skins;
    IAgentAiDatabase* _behaviours;
    IWeaponsDatabase* _weapons;
    std::string _unitId, _skinId, _behaviourId, _weaponId, _globalBehaviourId;
    bool _setsSkin = false, _setsBehaviour = false, _setsWeapon = false, _setsHealth = false;
    int _health = 100;
};

class WeaponCheatOptions final : public Implements<ICheatOptions> {
public:
    WeaponCheatOptions(IPlayerProvider* players, IWeaponsDatabase* weapons) : _players(players), _weapons(weapons) {}
    void AddToPanel() override {
        CheatPage(CheatCategory::Weapon, this)
            .Choice("SelectedWeaponId", _selected, [this] { return TextsOf(_weapons->WeaponSet()); })
            .Value(  // keeps aiming, to show how he holds it
                "EnableWeaponSettings", [this] { return Hands() != nullptr && Hands()->LockAiming(); },
                [this](bool isLocked) {
                    if (Hands() != nullptr) Hands()->SetLockAiming(isLocked);
                })
            .Button("AddWeapon", [this] { Add(_selected); })
            .Button("AddAllWeapon", [this] {
                for (const char* weapon : Basic) Add(weapon);
            });
    }

private:
    /// Without the sniper rifle, which can be selected by name.
    static constexpr const char* Basic[] = {"Pistol",  "Revolver",        "Rifle",         "Smg",
                                            "Shotgun", "GrenadeLauncher", "DiscoLauncher", "TornadoGun"};

    AbstractWeaponController* Hands() const {
        return dynamic_cast<AbstractWeaponController*>(_players->Player()->WeaponController());
    }
    void Add(const std::string& weapon) {
        auto* weapons = dynamic_cast<IWeaponCheatController*>(_players->Player()->WeaponController());
        if (weapons != nullptr) weapons->AddWeaponByCheat(weapon);
    }
    IPlayerProvider* _players;
    IWeaponsDatabase* _weapons;
    std::string _selected;
};

class UnitInventoryCheatOptions final : public Implements<ICheatOptions> {
public:
    UnitInventoryCheatOptions(IPlayerProvider* players, IUnitInventoryService* inventory,
                              IUnitInventoryViewService* views)
        : _players(players), _inventory(inventory), _views(views) {}
    void AddToPanel() override {
        CheatPage page(CheatCategory::UnitInventory, this);
        for (Slot& slot : _slots) {
            page.Choice(slot.Name, slot.Item, [this, type = slot.Type] {
                std::vector<std::string> items;
                for (const auto& item : _views->GetUnitInventoryViewInfosByType(type)) {
                    items.emplace_back(item.Id.Text());
                }
                return items;
            });
            page.Button(slot.Button, [this, &slot] { Equip(slot); });
        }
        page.Button("EquipAllClothes", [this] {
            for (const Slot& slot : _slots) Equip(slot);
        });
    }

private:
    struct Slot {
        CustomizationItemType Type;
        const char *Name, *Button;
        std::string Item = {};
    };
    void Equip(const Slot& slot) {
        IUnitInventory* clothes = _players->Player()->UnitInventory();
        if (clothes != nullptr && !slot.Item.empty()) _inventory->EquipItem(*clothes, CustomizationItemId(slot.Item));
    }
    IPlayerProvider* _players;
    IUnitInventoryService* _inventory;
    IUnitInventoryViewService* _views;
    Slot _slots[9] = {{CustomizationItemType::Neck, "Necklace", "EquipNecklace"},
                      {CustomizationItemType::Hair, "Hair", "EquipHair"},
                      {CustomizationItemType::Head, "Head", "EquipHead"},
                      {CustomizationItemType::Torso, "Torso", "EquipTorso"},
                      {CustomizationItemType::Hands, "Hand", "EquipHand"},
                      {CustomizationItemType::Legs, "Legs", "EquipLegs"},
                      {CustomizationItemType::Feet, "Feet", "EquipFeet"},
                      {CustomizationItemType::LowerPartFace, "LowerPartFace", "EquipLowerPartFace"},
                      {CustomizationItemType::Suit, "Suit", "EquipSuits"}};
};

class EnemyAICheatOptions final : public Implements<ICheatOptions> {
public:
    void AddToPanel() override {
        CheatPage(CheatCategory::EnemyAI, this)
            .Value("IsManualAimingAvailable", EnemyAISettings::IsManualAimingAvailable)
            .Value("RpgHoldToShootDuration", EnemyAISettings::RpgHoldToShootDuration);
    }
};

class CombatMessagesCheatOptions final : public Implements<ICombatMessagesCheatOptions, ICheatOptions> {
public:
    bool IsEnabled() const override { return _isEnabled; }
    void AddToPanel() override { CheatPage(CheatCategory::CombatMessages, this).Value("IsEnabled", _isEnabled); }

private:
    bool _isEnabled = false;
};

class NumericHealthBarCheatOptions final : public Implements<INumericHealthBarCheatOptions, ICheatOptions> {
public:
    bool EnableForCars() const override { return _cars.IsOn; }
    bool EnableForUnits() const override { return _units.IsOn; }
    bool EnableForBarrels() const override { return _barrels.IsOn; }
    Event<bool>& OnEnableForCarsChanged() override { return _cars.Changed; }
    Event<bool>& OnEnableForUnitsChanged() override { return _units.Changed; }
    Event<bool>& OnEnableForBarrelsChanged() override { return _barrels.Changed; }
    void AddToPanel() override {
        CheatPage page(CheatCategory::NumericHealthBar, this);
        for (auto [name, option] :
             {std::pair{"EnableForCars", &_cars}, {"EnableForUnits", &_units}, {"EnableForBarrels", &_barrels}}) {
            page.Value(
                name, [option = option] { return option->IsOn; },
                [option = option](bool isOn) {
                    if (std::exchange(option->IsOn, isOn) != isOn) option->Changed(isOn);
                });
        }
    }

private:
    struct Switch {
        bool IsOn = false;
        Event<bool> Changed;
    };
    Switch _cars, _units, _barrels;
};

}  // namespace

BINDING(PlayerCheatOptions) { builder.BindInterfacesTo<PlayerCheatOptions>(); }
BINDING(NpcCheatOptions) { builder.BindInterfacesTo<NpcCheatOptions>(); }
BINDING(WeaponCheatOptions) { builder.BindInterfacesTo<WeaponCheatOptions>(); }
BINDING(UnitInventoryCheatOptions) { builder.BindInterfacesTo<UnitInventoryCheatOptions>(); }
BINDING(EnemyAICheatOptions) { builder.BindInterfacesTo<EnemyAICheatOptions>(); }
BINDING(CombatMessagesCheatOptions) { builder.BindInterfacesTo<CombatMessagesCheatOptions>(); }
BINDING(NumericHealthBarCheatOptions) { builder.BindInterfacesTo<NumericHealthBarCheatOptions>(); }

}  // namespace game
