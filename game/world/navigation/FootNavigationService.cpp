/*
 * Leads a player on foot to a marker with a guiding orb that runs along a computed route.
 * SetMarkerPosition and the two limits only store what is wanted; Tick decides whether a new route
 * is due and starts UpdatePathAsync, which hands the route to the orb. Battles and cinematics hide
 * the orb. A changed marker or a change of visibility cancels the search in progress and forces a
 * new one.
 */
#include <algorithm>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Binding.h"
#include "game/common/NavMeshUtility.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/math/Vector2Utility.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/world/navigation/IFootNavigationService.h"
#include "game/world/navigation/NavigationConfig.h"
#include "game/world/navigation/NavigationOrb.h"

namespace game {
namespace {

constexpr float Never = std::numeric_limits<float>::max();

class FootNavigationService final : public Implements<IFootNavigationService, ITickable> {
public:
    FootNavigationService(IPlayerProvider* playerProvider, IGameObjectFactory* gameObjectFactory,
                          INavigationConfiguration* navigationConfiguration)
        : _playerProvider(playerProvider) {
        // Without an orb, Tick returns at once and SetMarkerPosition merely stores the marker.
        if (navigationConfiguration->MissionNavigationOrb() == nullptr) return;  // there is no guide
        SceneObject* orb = gameObjectFactory->Instantiate(*navigationConfiguration->MissionNavigationOrb());
        orb->KeepAcrossScenes();
        _navigationOrb = orb->Get<NavigationOrb>();
    }

    void SetMarkerPosition(std::optional<Vector2> markerPosition, bool forceRecalculate) override {
        // Two empty markers count as the same. A small move is dropped without being stored, so
        // further moves add up against the old marker until they exceed the limit.
        const bool isSame = markerPosition.has_value() == _markerPosition.has_value() &&
                            (!markerPosition || IsOnTheWay(*markerPosition));
        if (isSame && !forceRecalculate) return;
        _markerPosition = markerPosition;
        if (_navigationOrb) {
            _navigationOrb->StopPath();
            _navigationOrb->ClearTrails();
        }
        _forceRecalculate = true;
        _cts.Cancel();
        // A cancelled source can't be used again, so the next search needs a new one for its
        // token.
        _cts = CancellationSource();
    }
    void SetRecalculateDistance(float distance) override { _recalculateDistance = distance < 0 ? Never : distance; }
    void SetRecalculateTime(float time) override { _recalculateTime = time < 0 ? Never : time; }

    void Tick() override {
        if (!_navigationOrb || !_playerProvider->IsPlayerExist()) return;
        // Must come before the test of _isHidden, or a hidden orb would never appear again.
        HideWhereItDistracts();
        if (_isHidden || !_markerPosition || !CheckIsNeedToRecalculatePath()) return;
        _forceRecalculate = false;
        _lastRecalculateTime = Clock::Time();
        // Keeps the distance test quiet during the search; UpdatePathAsync sets a real value when
        // the route is there.
        _remainingDistanceToRecalculate = Never;
        UpdatePathAsync(_playerProvider->Player()->Body()->Position(), Vector2Utility::ToVector3(*_markerPosition),
                        _cts.Token())
            .Forget();
    }

private:
    // Otherwise the light would never get ahead of the player: it would restart with every step of a moving target.
    bool IsOnTheWay(Vector2 marker) const {
        const float moved = Distance(marker, *_markerPosition);
        // Without a player there is no distance to compare with, so only an unmoved marker counts
        // as the same.
        if (moved < 1e-5f || !_playerProvider->IsPlayerExist()) return moved < 1e-5f;
        constexpr float Share = 0.1f, Least = 3, Most = 20;  // of the distance to the player; m; m
        // With the player 100 m away, moves under 10 m are ignored; at 20 m the limit is 3 m
        // rather than 2, at 500 m it is 20 m rather than 50.
        return moved < std::clamp(Distance(PlayerPosition(), marker) * Share, Least, Most);
    }
    void HideWhereItDistracts() {
        IUnitState& player = *_playerProvider->Player()->State();
        const bool distracts = player.InBattle().Value() || player.IsCinematicPlaying();
        // Acts only on a change; otherwise the path would be stopped and the search cancelled in
        // every frame.
        if (_isHidden == distracts) return;
        _isHidden = distracts;
        _cts.Cancel();
        _cts = CancellationSource();
        _navigationOrb->Object().SetActive(!distracts);
        _navigationOrb->StopPath();
        _navigationOrb->ClearTrails();
        // The old route was dropped, so a new one is due as soon as the orb may be seen again.
        _forceRecalculate = true;
    }
    Vector2 PlayerPosition() const { return OnGround(_playerProvider->Player()->Body()->Position()); }
    // His distance from the route is only measured when he may have gone far enough.
    bool CheckIsNeedToRecalculatePath() {
        const Vector2 position = PlayerPosition();
        // Walking uses up the allowance. He can't get farther from the route than he walks: with a
        // limit of 100 m and 30 m off the route, measuring again is pointless for the next 70 m.
        _remainingDistanceToRecalculate -= Distance(position, _previousPlayerPosition);
        _previousPlayerPosition = position;
        if (_forceRecalculate || _recalculateTime < Clock::Time() - _lastRecalculateTime) return true;
        if (_remainingDistanceToRecalculate > 0) return false;
        CalculateRemainingDistanceToRecalculate();
        return _remainingDistanceToRecalculate <= 0;
    }
    void CalculateRemainingDistanceToRecalculate() {
        const std::optional<std::vector<Vector3>>& path = _navigationOrb->CurrentPath();
        _remainingDistanceToRecalculate =
            path && path->size() > 1 ? _recalculateDistance - GetMinimalDistanceToPath(*path) : 0;
    }
    // Measured on the ground plane, so height doesn't count, and to the segments rather than just
    // the corners.
    float GetMinimalDistanceToPath(const std::vector<Vector3>& path) const {
        float nearest = Never;
        const Vector2 player = PlayerPosition();
        for (std::size_t i = 1; i < path.size(); ++i) {
            const Vector2 from = OnGround(path[i - 1]), to = OnGround(path[i]);
            nearest = std::min(nearest, Distance(player, ClosestPointOnSegment(player, from, to)));
        }
        return nearest;
    }
    Task<> UpdatePathAsync(Vector3 start, Vector3 end, CancellationToken token) {
        const NavigationFilter filter = NavMeshUtility::NavigationQueryFilter();
        const float anywhere = std::numeric_limits<float>::infinity();
        // Both ends are moved to the nearest place on the navigation mesh, however far. If either
        // has none, the search ends before the orb is touched.
        if (!Navigation::Nearest(start, anywhere, filter, start) || !Navigation::Nearest(end, anywhere, filter, end)) {
            co_return;
        }
        _navigationOrb->Warp(start);
        // Cleared after the jump, so that no trail stretches from the old place to the new one.
        _navigationOrb->ClearTrails();
        std::vector<Vector3> points = co_await _navigationOrb->CalculatePathAsync(end, token);
        // From the top of a container no path leads down: the light would stay at the edge, right beside him.
        constexpr float Far = 0.8f;  // of the whole distance
        // With 100 m between the ends, a route that stops 85 m short of the marker is discarded,
        // while one that stops 50 m short is still shown.
        if (!points.empty() && Distance(points.back(), end) > Distance(start, end) * Far) points.clear();
        _navigationOrb->SetPath(std::move(points));
        CalculateRemainingDistanceToRecalculate();
        // In levels of their own, players are never near the city's paths, and on a container's top no path begins: an
        // immediate new search wouldn't help.
        constexpr float Least = 10;  // m
        // A limit of 100 m and a distance of 95 m would leave 5 m; this raises it to 10.
        _remainingDistanceToRecalculate = std::max(_remainingDistanceToRecalculate, Least);
    }

    IPlayerProvider* _playerProvider;
    Ref<NavigationOrb> _navigationOrb;
    std::optional<Vector2> _markerPosition;
    float _recalculateDistance = 100;  // m from the route
    float _recalculateTime = Never;    // s
    // Metres he may still walk before his distance from the route is measured again.
    float _remainingDistanceToRecalculate = 0;
    Vector2 _previousPlayerPosition{0};
    float _lastRecalculateTime = 0;
    bool _forceRecalculate = false;
    bool _isHidden = false;
    CancellationSource _cts;
};

}  // namespace

BINDING(FootNavigationService) { builder.BindInterfacesTo<FootNavigationService>(); }

}  // namespace game
