#include <array>

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/container/Implements.h"
#include "engine/container/Lazy.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/statistics/IGameEventTrackSystem.h"
#include "game/common/time/ITimeService.h"
#include "game/metagame/configuration/IGameSettingsConfiguration.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/CrimeType.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/WeaponsDatabase.h"
#include "game/units/shooting/inventory/IWeaponInventory.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {
namespace {

constexpr const char* PlayerAttackedKey = "Attacked";
constexpr const char* TargetImpactedKey = "TargetImpacted";
constexpr const char* CrimeCommitedKey = "CrimeCommited";
constexpr const char* ItemCollectedKey = "ItemCollected";
constexpr const char* ShootButtonPressedKey = "ShootButtonPressed";
constexpr const char* CityCashFlowKey = "CityCashFlow";

class GameEventTrackSystem final : public Implements<IGameEventTrackSystem, INeedInitialize> {
public:
    GameEventTrackSystem(IGameSettingsConfiguration* gameSettingsConfiguration, IGameStateStorage* gameStateStorage,
                         IWeaponInventoryService* inventoryService, IWeaponsDatabase* weaponsDatabase,
                         ITimeService* timeService, Lazy<IPlayerProvider> playerProvider)
        : _gameSettingsConfiguration(gameSettingsConfiguration),
          _gameStateStorage(gameStateStorage),
          _inventoryService(inventoryService),
          _weaponsDatabase(weaponsDatabase),
          _timeService(timeService),
          _playerProvider(playerProvider) {
        Clear();
    }
    void Initialize() override {
        if (IsEnabled()) Track().Forget();
    }

    void PlayerAttacked(const std::string& weaponId) override { Add(PlayerAttackedKey, {weaponId}); }
    void TargetImpacted(const std::string& target, const std::string& source, float damage) override {
        Add(TargetImpactedKey, {target, source, ToText(damage)});
    }
    void CrimeCommited(CrimeType crimeType, float amount, Vector3 coordinate) override {
        Add(CrimeCommitedKey,
            {NameOf(crimeType), amount,
             std::vector<std::string>{ToText(coordinate.x), ToText(coordinate.y), ToText(coordinate.z)}});
    }
    void ItemCollected(const std::string& item, int amount) override { Add(ItemCollectedKey, {item, amount}); }
    void ShootButtonPressed(float durationSeconds, const std::string& weaponId) override {
        Add(ShootButtonPressedKey, {Format("{0:F2}", durationSeconds), weaponId});
    }
    void CityCashFlow(const std::string& source, int amount, const std::string& details) override {
        Add(CityCashFlowKey, {source, amount, details});
    }

private:
    bool IsEnabled() const { return _gameSettingsConfiguration->InGameEventTrackEnabled(); }
    void Add(const char* key, EventList entry) {
        if (IsEnabled()) _events[key]->emplace_back(std::make_shared<EventList>(std::move(entry)));
    }
    void Clear() {
        for (const char* key : {PlayerAttackedKey, TargetImpactedKey, CrimeCommitedKey, ItemCollectedKey,
                                ShootButtonPressedKey, CityCashFlowKey}) {
            _events[key] = std::make_shared<EventList>();
        }
    }

    Task<> Track() {
        for (;;) {
            co_await RealSeconds{_gameSettingsConfiguration->InGameEventTrackSendPeriod()};
            auto events = std::make_shared<EventData>();
            for (const auto& [key, entries] : _events.Items()) (*events)[key] = entries;
            Analytics::SendAdjustEvent("InGameEventTrack", {{"Counter", _timeService->UnscaledSessionPlaytime()},
                                                            {"Events", std::move(events)},
                                                            {"State", std::make_shared<EventData>(GetState())}});
            Clear();
        }
    }

    EventData GetState() {
        IUnit* player = _playerProvider->IsPlayerExist() ? _playerProvider->Player() : nullptr;
        if (player == nullptr) {
            return {{"Car", ""}, {"Speed", 0.0f}, {"EquippedWeapon", {}}, {"AvailableWeapons", {}}, {"Wardrobe", {}}};
        }
        const IVehicle* vehicle = player->State()->CurrentVehicle();
        const Vector3 position = player->Body()->Position();
        const float speed = Length(position - _previousPlayerPosition) * 3.6f;
        _previousPlayerPosition = position;
        const TestWeapon* weapon = player->WeaponController()->CurrentActiveWeapon();
        return {{"Car", vehicle == nullptr ? "" : vehicle->VehicleName()},
                {"Speed", speed},
                {"EquippedWeapon", weapon == nullptr ? EventValue() : EventValue(weapon->id)},
                {"AvailableWeapons", std::make_shared<EventData>(GetWeapons())},
                {"Wardrobe", std::make_shared<EventData>(GetWardrobe())}};
    }
    EventData GetWeapons() const {
        EventData weapons;
        for (const WeaponId& id : _inventoryService->GetObtainedWeapons()) {
            const TestWeapon* weapon = _weaponsDatabase->GetWeapon(id);
            if (weapon == nullptr) continue;
            weapons[id.Text()] =
                _inventoryService->GetAmmo(AmmoId(weapon->ammoId)) + _inventoryService->GetAmmoInWeapon(id);
        }
        return weapons;
    }
    EventData GetWardrobe() const {
        using enum CustomizationItemType;
        EventData wardrobe;
        const auto& items = _gameStateStorage->Get()->CustomizationInventorySet.EquippedItems.Items;
        for (CustomizationItemType type : {Suit, Hair, Torso, Legs, Feet}) {
            if (const CustomizationItemId* item = items.Find(type)) wardrobe[NameOf(type)] = item->Text();
        }
        return wardrobe;
    }

    IGameSettingsConfiguration* _gameSettingsConfiguration;
    IGameStateStorage* _gameStateStorage;
    IWeaponInventoryService* _inventoryService;
    IWeaponsDatabase* _weaponsDatabase;
    ITimeService* _timeService;
    Lazy<IPlayerProvider> _playerProvider;
    OrderedMap<std::string, std::shared_ptr<EventList>> _events;
    Vector3 _previousPlayerPosition{0};
};

}  // namespace

BINDING(GameEventTrackSystem) { builder.BindInterfacesTo<GameEventTrackSystem>(); }

}  // namespace game
