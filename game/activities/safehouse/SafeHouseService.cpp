#include "engine/base/Geometry.h"
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/configurations/MissionPointProvider.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/activities/safehouse/ISafeHouseWatches.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/scene/ISceneLoader.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ICashViewDecorator.h"
#include "game/metagame/money/IPaymentService.h"
#include "game/metagame/progress/ISafeHouseProgressService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/ICrimeRepository.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {
namespace {

constexpr const char* CrimeBlocker = "SafeHouse";
constexpr const char* AdPlacement = "TransferCashToSafeCash_placement";

class SafeHouseService final : public Implements<ISafeHouseService, INeedInitialize, ITickable, IDisposable> {
public:
    SafeHouseService(ISafeHouseStatusStorage* statusStorage, ISceneLoader* sceneLoader, SafeHouseConfig* config,
                     SignalBus* signalBus, ISafeHouseProgressService* progressService,
                     IGameStateStorage* gameStateStorage, ICashViewDecorator* cashViewDecorator,
                     IContentService* contentService, IPaymentService* paymentService,
                     ICrimeRepository* crimeRepository, ICrimeRepositoryService* crimeRepositoryService,
                     ICrimeStarsSystem* crimeStarsSystem, ISafeHouseNpcTriggerService* npcTriggerService,
                     IPlayerProvider* playerProvider, IPlayerTransformFollower* playerTransformFollower)
        : _statusStorage(statusStorage),
          _sceneLoader(sceneLoader),
          _scene(config->SafeHouseSceneId.Text()),
          _place(MissionPointProvider(&config->Points).Get(config->StartGameSafeHousePositionId).Position()),
          _signalBus(signalBus),
          _progressService(progressService),
          _gameStateStorage(gameStateStorage),
          _cashViewDecorator(cashViewDecorator),
          _contentService(contentService),
          _paymentService(paymentService),
          _crimeRepository(crimeRepository),
          _crimeRepositoryService(crimeRepositoryService),
          _crimeStarsSystem(crimeStarsSystem),
          _npcTriggerService(npcTriggerService),
          _playerProvider(playerProvider),
          _playerTransformFollower(playerTransformFollower) {}

    void Initialize() override {
        _subscriptions.Add(_signalBus->Listen<MissionRestartSignal>({this, &SafeHouseService::OnRestartMission}));
        _statusStorage->SetInSafeHouse(_progressService->GetIsInSafeHouse());
        _subscriptions.Add(_statusStorage->IsInSafeHouse().Subscribe(
            {this, [this](const bool& isInside) { _progressService->SetIsInSafeHouse(isInside); }}));
    }
    void Dispose() override { _subscriptions.Clear(); }
    /// A mission that starts or ends inside may move him to the city, which ends his stay.
    void Tick() override {
        constexpr float Farthest = 60;  // m; the city is much farther away
        if (!_statusStorage->IsInSafeHouse().Value() || _isTransitionInProgress) return;
        const IUnit* player = _playerProvider->Player();
        if (player == nullptr || !player->IsActive()) return;
        if (Distance(player->Body()->Position(), _place) > Farthest) EndStay().Forget();
    }

    Task<> EnterSafeHouseAsync(Vector3 position, Quaternion rotation, SafeHouseEnterReason reason) override {
        if (_isTransitionInProgress) co_return;
        const Transition transition(&_isTransitionInProgress);
        co_await _sceneLoader->LoadAdditive(_scene, true);  // its cash display needs the services
        Analytics::SafeHouseEntered(reason, _playerProvider->Player()->State()->CurrentVehicle());
        UnitVehicleUtility::TryLeaveVehicle(_playerProvider->Player());
        co_await Teleport(position, rotation);
        co_await TransferCashToSafeCash();
        _npcTriggerService->ActivateNpcTriggers();
        _crimeRepositoryService->BlockCrimeRegistration(CrimeBlocker);
        _crimeRepository->Clear();
        _crimeStarsSystem->Reset();
        _statusStorage->SetInSafeHouse(true);
    }
    Task<> LeaveSafeHouseAsync(Vector3 position, Quaternion rotation, SafeHouseExitReason reason) override {
        if (_isTransitionInProgress) co_return;
        const Transition transition(&_isTransitionInProgress);
        Analytics::SafeHouseExit(reason, _playerProvider->Player()->State()->CurrentVehicle());
        co_await Teleport(position, rotation);
        co_await UnloadSafeHouse();
    }

private:
    /// Resets the flag however the transition ends.
    struct Transition {
        explicit Transition(bool* isInProgress) : IsInProgress(*isInProgress) { IsInProgress = true; }
        ~Transition() { IsInProgress = false; }
        bool& IsInProgress;
    };

    Task<> Teleport(Vector3 position, Quaternion rotation) {
        co_await UnitUtils::TeleportToAsync(_playerProvider->Player(), position, rotation);
        _playerTransformFollower->LookAtPlayerForward();
    }
    Task<> EndStay() {
        const Transition transition(&_isTransitionInProgress);
        co_await UnloadSafeHouse();
    }
    Task<> UnloadSafeHouse() {
        co_await _sceneLoader->Unload(_scene);
        _npcTriggerService->DeactivateNpcTriggers();
        _crimeRepositoryService->UnblockCrimeRegistration(CrimeBlocker);
        _statusStorage->SetInSafeHouse(false);
    }
    void OnRestartMission() {
        if (!_statusStorage->IsInSafeHouse().Value()) return;
        UnitVehicleUtility::TryLeaveVehicle(_playerProvider->Player());
        UnloadSafeHouse().Forget();
    }

    /// Takes the cash from his pocket first: only what was taken goes into the safe.
    Task<> TransferCashToSafeCash() {
        const std::shared_ptr<GameState> state = _gameStateStorage->Get();
        const ResourceTransactionData transaction{"CashToSafeCashTransfer", ""};
        const int amount = Game(state).Inventory().Cash().Amount();
        auto price =
            std::make_shared<ResourcePrice>(std::vector<std::shared_ptr<IResource>>{std::make_shared<Cash>(amount)});
        const PaymentMetaData metaData{AdPlacement, transaction};
        const PayResponse response = co_await _paymentService->TryPay(price, metaData);
        if (response.ResponseState == ResponseState::Success) {
            Game game(state);
            _contentService->ApplyContent(game, std::make_shared<ResourceContent>(std::make_shared<SafeCash>(amount)),
                                          transaction);
        }
        _gameStateStorage->Save();
        _cashViewDecorator->Reset();
    }

    ISafeHouseStatusStorage* _statusStorage;
    ISceneLoader* _sceneLoader;
    std::string _scene;
    Vector3 _place;
    SignalBus* _signalBus;
    ISafeHouseProgressService* _progressService;
    IGameStateStorage* _gameStateStorage;
    ICashViewDecorator* _cashViewDecorator;
    IContentService* _contentService;
    IPaymentService* _paymentService;
    ICrimeRepository* _crimeRepository;
    ICrimeRepositoryService* _crimeRepositoryService;
    ICrimeStarsSystem* _crimeStarsSystem;
    ISafeHouseNpcTriggerService* _npcTriggerService;
    IPlayerProvider* _playerProvider;
    IPlayerTransformFollower* _playerTransformFollower;
    Subscriptions _subscriptions;
    bool _isTransitionInProgress = false;
};

}  // namespace

BINDING(SafeHouseService) { builder.BindInterfacesTo<SafeHouseService>(); }

}  // namespace game
