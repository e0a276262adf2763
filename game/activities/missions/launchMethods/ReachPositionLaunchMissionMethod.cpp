#include "game/activities/missions/launchMethods/ReachPositionLaunchMissionMethod.h"

#include <algorithm>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/countdowns/ILaunchMissionCountdownService.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/common/MissionPoints.h"
#include "game/common/pools/AsyncPoolStorage.h"
#include "game/common/pools/PoolableGameObject.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/map/IMapStorage.h"
#include "game/ui/map/MapViewModels.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/world/interactions/InteractableButtons.h"
#include "game/world/points/PositionProviders.h"
#include "game/world/streaming/IWorld.h"

namespace game {
namespace {

/// He is going too fast to stop here, so a countdown would only flash up.
bool DrivesPast(const IVehicle& vehicle) {
    constexpr float Slow = 5;  // m/s
    return vehicle.Speed() > Slow;
}
bool IsStanding(const IVehicle& vehicle) { return vehicle.Speed() < 0.5f; }

Task<> Take(std::shared_ptr<bool> isTaken) {
    *isTaken = true;
    co_return;
}

}  // namespace

Task<> ReachPositionLaunchMissionMethod::WaitForAcceptAsync(CancellationToken cancellationToken) {
    constexpr float Nearby = 20, ReadsResult = 6;  // m, s; the way out of a mission may lead him into the area
    Clear();
    _player = co_await _services.PlayerProvider->GetPlayerAsync(cancellationToken);
    ShowPoint();
    // Nothing starts by itself if the player is already there, such as at the end of the last mission.
    if (!_config.OnlyWhenFree && IsWithinReach()) {
        co_await Until{[this] { return !IsWithinReach(); }, cancellationToken};
    }
    for (bool isAccepted = false; !isAccepted;) {
        const bool isThere = IsWithinReach();
        while (!IsReadyToAccept()) {
            if (IsMissionRunning() && IsWithin(Nearby)) _freeAt = Clock::Time() + ReadsResult;
            TellWhyNot();
            co_await NextFrame{cancellationToken};
        }
        TakeBackNotice();
        const bool isBusy = IsMissionRunning() || Clock::Time() < _freeAt;
        const bool isAsked = _config.OnlyWhenFree && (isThere || isBusy);
        if (isAsked) {
            isAccepted = co_await AskAsync(cancellationToken);
        } else {
            isAccepted = co_await CountdownAsync(cancellationToken);
        }
    }
}

Task<> ReachPositionLaunchMissionMethod::DestroyAsync(CancellationToken) {
    Clear();
    co_return;
}

void ReachPositionLaunchMissionMethod::ShowPoint() {
    _standPoint = &_missionPointProvider->Get(_config.MissionLaunchPointId);
    _mapIcon = _services.MapIconFactory->Create(_standPoint->Position(), _config.MapIconType);
    IWorld* world = _services.WorldProvider->Current();
    if (IWorldChunk* chunk = world == nullptr ? nullptr : world->TryGetChunk(_standPoint->Position())) {
        _chunkSubscription = chunk->OnMissionStandLODUpdated().Subscribe(
            {this, &ReachPositionLaunchMissionMethod::OnMissionStandChunkLODChanged});
        OnMissionStandChunkLODChanged(chunk->MissionStandLOD());
    } else {
        ShowStand();
        _canAccept = true;
    }
}

void ReachPositionLaunchMissionMethod::Clear() {
    _chunkSubscription.End();
    HideStand();
    if (_mapIcon != nullptr) _services.MapIconFactory->Destroy(std::exchange(_mapIcon, nullptr));
}

void ReachPositionLaunchMissionMethod::OnMissionStandChunkLODChanged(int chunkLod) {
    chunkLod <= 1 ? ShowStand() : HideStand();
    _canAccept = chunkLod == 0;
}

void ReachPositionLaunchMissionMethod::ShowStand() {
    if (_stand) return;
    const std::string tag(_config.LaunchPointIndicatorViewId.Text());
    IAsyncPool* pool = _services.AsyncPoolStorage->Get<PoolableGameObject>(tag);
    _stand = pool->GetInstanceAsync<PoolableGameObject>(_standPoint->Position(), _standPoint->Rotation()).Result();
}

void ReachPositionLaunchMissionMethod::HideStand() {
    if (_stand) _stand->ReturnAsync().Forget();
    _stand = nullptr;
}

/// Must be called every frame.
bool ReachPositionLaunchMissionMethod::IsParkedWithinReach() {
    const IVehicle* car = _player->State()->CurrentVehicle();
    const float reach = _config.MinimalAcceptDistance;
    const bool isHere = car != nullptr && SquaredLength(_standPoint->Position() - car->Position()) <= reach * reach;
    if (!isHere) _arriving = car;
    return isHere && car == _arriving;
}

bool ReachPositionLaunchMissionMethod::IsWithinReach() {
    return _config.OnlyParked ? IsParkedWithinReach() : IsWithin(_config.MinimalAcceptDistance);
}

bool ReachPositionLaunchMissionMethod::IsWithin(float distance) const {
    return SquaredLength(_standPoint->Position() - _player->Body()->Position()) <= distance * distance;
}

bool ReachPositionLaunchMissionMethod::IsReadyToAccept() {
    if (!_canAccept || !IsWithinReach() || !_services.HeroRules->May(_config.Act)) return false;
    IUnitState& state = *_player->State();
    if (_config.NeedsPeace() && state.InBattle().Value()) return false;
    const IVehicle* vehicle = state.CurrentVehicle();
    if (vehicle == nullptr) return true;
    const IGameFeaturesConfiguration& features = *_services.GameFeaturesConfiguration;
    if (!features.AllowAcceptChallengeInVehicle() || DrivesPast(*vehicle)) return false;
    if (_config.OnlyParked && !IsStanding(*vehicle)) return false;
    if (_config.CanAcceptInAnyVehicle) return true;
    const auto& banned = features.AcceptChallengeVehicleBanList();
    return std::find(banned.begin(), banned.end(), vehicle->VehicleId().Value()) == banned.end();
}

/// Nothing begins while he is being attacked or hunted. A hero who only fights his way across isn't told, nor is one
/// whose mission has brought the fight here.
void ReachPositionLaunchMissionMethod::TellWhyNot() {
    constexpr float Patience = 1.5f;  // s
    IUnitState& state = *_player->State();
    const bool needsPeace = _config.NeedsPeace() || _config.Act == HeroAct::GoHome;
    const bool waits = needsPeace && _canAccept && !state.IsDead() && state.CurrentVehicle() == nullptr &&
                       state.InBattle().Value() && !IsMissionRunning() && IsWithinReach();
    if (!waits) _tellAt = Clock::Time() + Patience;
    if (Clock::Time() < _tellAt) return;
    _tellAt = std::numeric_limits<float>::max();
    _noticeEnds = Clock::RealTime() + NotificationPopupViewModel::Whole;
    _services.WindowProvider->ShowPopup<NotificationPopupViewModel>()->Setup.Execute(
        NotificationPopupPositionType::MiddleRight, NotificationTextType::IsHunted);
}
/// He has just got rid of them, so it no longer holds. Later, it would hide somebody else's.
void ReachPositionLaunchMissionMethod::TakeBackNotice() {
    if (Clock::RealTime() >= std::exchange(_noticeEnds, 0.0f)) return;
    _services.WindowProvider->GetPopup<NotificationPopupViewModel>(true)->Hide().Execute(nullptr);
}

/// If so, accepting another would lose the progress in its current stage.
bool ReachPositionLaunchMissionMethod::IsMissionRunning() const {
    return _services.GlobalActivitiesProvider->IsMissionRunning().Value();
}

Task<bool> ReachPositionLaunchMissionMethod::AskAsync(CancellationToken token) {
    constexpr Vector3 OverHead{0, 2.1f, 0};
    PointOfInterestStaticPositionProvider place(_standPoint->Position() + OverHead);
    const auto isTaken = std::make_shared<bool>(false);
    const auto button =
        std::make_shared<FreeInteractableButton>([isTaken] { return Take(isTaken); }, place, "Challenge/Begin");
    _services.Buttons->AddButton(button);
    const Subscription offer([this, button] { _services.Buttons->RemoveButton(button); });
    co_await Until{[this, &isTaken] { return *isTaken || !IsReadyToAccept(); }, token};
    co_return *isTaken;
}

Task<bool> ReachPositionLaunchMissionMethod::CountdownAsync(CancellationToken token) {
    if (!_services.GameFeaturesConfiguration->EnableAcceptMissionCountdown()) co_return true;
    struct Race : CancellationSource {  // whichever way it ends, both tasks are cancelled
        explicit Race(const CancellationToken& token) : CancellationSource(Linked({token})) {}
        ~Race() { Cancel(); }
    } race(token);
    const LaunchMissionCountdownConfig config{_standPoint->Position(), _mapIcon->Config->Icon, _mapIcon->Color.Value()};
    const int first = co_await WhenAny(_services.LaunchMissionCountdownService->CountdownAsync(config, race.Token()),
                                       WhileReadyAsync(race.Token()));
    co_return first == 0;
}

Task<> ReachPositionLaunchMissionMethod::WhileReadyAsync(CancellationToken token) {
    co_await Until{[this] { return !IsReadyToAccept(); }, token};
}

}  // namespace game
