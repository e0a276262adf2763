/*
 * Holds the data behind the marks on the map, at the screen's edge and over units. Each kind takes
 * its place from a position provider kept by the common base and adds what its display needs.
 * Where a setter raises OnUpdate, it does so after storing the value; the event carries no data,
 * so listeners read the new state from the point.
 */
#pragma once
#include <memory>
#include <utility>

#include "engine/base/Event.h"
#include "game/common/Ids.h"
#include "game/metagame/core/OutpostStatus.h"
#include "game/ui/indicators/IndicatorsConfig.h"
#include "game/ui/indicators/UnitSpritesConfig.h"
#include "game/ui/map/MapConfig.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/world/points/IPointOfInterest.h"

namespace game {
using namespace engine;

class IUnit;

// Base of the points below. Its protected constructor leaves creation to the derived classes.
class AbstractMissionPointOfInterest : public IPointOfInterest {
public:
    // Dereferenced without a check, so the constructor must be given a provider.
    IPointOfInterestPositionProvider& PositionProvider() const override { return *_positionProvider; }

protected:
    explicit AbstractMissionPointOfInterest(std::shared_ptr<IPointOfInterestPositionProvider> positionProvider)
        : _positionProvider(std::move(positionProvider)) {}

private:
    std::shared_ptr<IPointOfInterestPositionProvider> _positionProvider;
};

/// A point that can be hidden, as it is initially.
class VisiblePointOfInterest : public AbstractMissionPointOfInterest {
public:
    Event<> OnUpdate;  // its appearance has changed

    bool IsVisible() const { return _isVisible; }
    // Raises OnUpdate even if nothing changes, unlike the setter of the same name in
    // OutpostPointOfInterest. Callers that set it repeatedly should compare first.
    void SetIsVisible(bool isVisible) {
        _isVisible = isVisible;
        OnUpdate();
    }

protected:
    using AbstractMissionPointOfInterest::AbstractMissionPointOfInterest;

private:
    bool _isVisible = false;
};

/// Marks a destination.
class MissionPointOfInterest : public VisiblePointOfInterest {
public:
    MissionPointOfInterest(std::shared_ptr<IPointOfInterestPositionProvider> positionProvider,
                           game::IndicatorType indicatorType, game::MapIconType mapIconType, bool hideOnScreen,
                           bool showNavigation)
        : VisiblePointOfInterest(std::move(positionProvider)),
          IndicatorType(indicatorType),
          MapIconType(mapIconType),
          ShowNavigation(showNavigation),
          HideOnScreen(hideOnScreen) {}

    // The member has the same name as its type, so within the class the type has to be written
    // with game::.
    const game::IndicatorType IndicatorType;
    const game::MapIconType MapIconType;
    const bool ShowNavigation;  // a route on the map leads there
    // Assigning it raises no event. Listeners hear of it only with the next SetIsVisible.
    bool HideOnScreen;          // only shown at the screen's edge
};

/// Marks an area to search or to leave.
class MissionAreaOfInterest : public VisiblePointOfInterest {
public:
    MissionAreaOfInterest(std::shared_ptr<IPointOfInterestPositionProvider> positionProvider, float radius,
                          MapAreaType areaType)
        : VisiblePointOfInterest(std::move(positionProvider)), AreaType(areaType), Radius(radius) {}

    // Like the radius, it can be changed directly, but without an event.
    MapAreaType AreaType;
    float Radius;  // m
};

/// Marks a place with an object placed there.
class MissionObjectPointOfInterest : public VisiblePointOfInterest {
public:
    MissionObjectPointOfInterest(std::shared_ptr<IPointOfInterestPositionProvider> positionProvider,
                                 GameObjectAssetId assetId)
        : VisiblePointOfInterest(std::move(positionProvider)), AssetId(assetId) {}

    const GameObjectAssetId AssetId;  // may be empty
};

// Marks a unit that may be hunting the player. Visibility and hostility are separate flags, and
// each setter raises OnUpdate, so changing both notifies listeners twice, the first time with only
// one of them updated.
class EnemyPointOfInterest : public VisiblePointOfInterest {
public:
    EnemyPointOfInterest(std::shared_ptr<IPointOfInterestPositionProvider> positionProvider, float showIconDistance)
        : VisiblePointOfInterest(std::move(positionProvider)), ShowIconDistance(showIconDistance) {}

    bool IsEnemyForPlayer() const { return _isEnemyForPlayer; }
    void SetIsEnemyForPlayer(bool isEnemyForPlayer) {
        _isEnemyForPlayer = isEnemyForPlayer;
        OnUpdate();
    }

    float ShowIconDistance;  // metres to the player
    // Null until the player has been a target; NpcAggroController sets it before it makes the
    // point visible. It stays set when the target changes to someone else.
    IUnit* Player = nullptr;

private:
    bool _isEnemyForPlayer = false;
};

// Marks an outpost and its state in battle. It does not derive from VisiblePointOfInterest but has
// its own event and visibility, so code that handles that class does not cover outposts.
class OutpostPointOfInterest : public AbstractMissionPointOfInterest {
public:
    OutpostPointOfInterest(std::shared_ptr<IPointOfInterestPositionProvider> positionProvider, OutpostStatus status,
                           float radius, bool showNavigation)
        : AbstractMissionPointOfInterest(std::move(positionProvider)),
          Radius(radius),
          ShowNavigation(showNavigation),
          _status(status) {}

    Event<> OnUpdate;
    const float Radius;  // m
    const bool ShowNavigation;

    OutpostStatus Status() const { return _status; }
    // Notifies even if the status stays the same, unlike the setters that use Change.
    void SetStatus(OutpostStatus status) {
        _status = status;
        OnUpdate();
    }
    int RemainingAttackTime() const { return _remainingAttackTime; }  // s
    void SetRemainingAttackTime(int seconds) { Change(_remainingAttackTime, seconds); }
    bool PlayerInBattle() const { return _playerInBattle; }
    void SetPlayerInBattle(bool playerInBattle) { Change(_playerInBattle, playerInBattle); }
    bool IsVisible() const { return _isVisible; }
    void SetIsVisible(bool isVisible) { Change(_isVisible, isVisible); }

private:
    // Notifies only of real changes: starting from 0, setting the remaining time to 12, 12 and 11
    // raises OnUpdate twice, for the first 12 and for 11. T is deduced from both arguments, so
    // member and value must have the same type.
    template <class T> void Change(T& member, T value) {
        if (member != value) {
            member = value;
            OnUpdate();
        }
    }

    OutpostStatus _status;
    int _remainingAttackTime = 0;
    bool _playerInBattle = false;
    bool _isVisible = false;
};

/// A sign over a unit's head that shows whether it has a certain attribute.
struct UnitWorldSpritePointOfInterestConfig {
    // Not owned by the point.
    IUnit* Unit = nullptr;
    UnitAttribute Attribute;
    UnitSpriteType SpriteTypeWhenAttributeIsPresent = UnitSpriteType::None;
    UnitSpriteType SpriteTypeWhenAttributeIsMissing = UnitSpriteType::None;
    game::IndicatorType IndicatorType = game::IndicatorType::EnemyAlert;
    game::MapIconType MapIconType = game::MapIconType::Enemy;
};
// Its settings are copied and constant, so showing other signs or another unit takes a new point.
class UnitWorldSpritePointOfInterest : public AbstractMissionPointOfInterest {
public:
    UnitWorldSpritePointOfInterest(std::shared_ptr<IPointOfInterestPositionProvider> positionProvider,
                                   UnitWorldSpritePointOfInterestConfig config)
        : AbstractMissionPointOfInterest(std::move(positionProvider)), Config(config) {}

    const UnitWorldSpritePointOfInterestConfig Config;
};

/// A sign over a unit, chosen by a given resolver.
struct GenericUnitWorldSpritePointOfInterestConfig {
    // Shared, so the resolver lives at least as long as the point.
    std::shared_ptr<IUnitSpriteTypeResolver> UnitSpriteTypeResolver;
    game::IndicatorType IndicatorType = game::IndicatorType::EnemyAlert;
    game::MapIconType MapIconType = game::MapIconType::Enemy;
};
// Unlike the attribute version, it leaves the choice of sign to the resolver. The settings are
// constant, but the sign can still change, which the resolver reports through its own event.
class GenericUnitWorldSpritePointOfInterest : public AbstractMissionPointOfInterest {
public:
    GenericUnitWorldSpritePointOfInterest(std::shared_ptr<IPointOfInterestPositionProvider> positionProvider,
                                          GenericUnitWorldSpritePointOfInterestConfig config)
        : AbstractMissionPointOfInterest(std::move(positionProvider)), Config(std::move(config)) {}

    const GenericUnitWorldSpritePointOfInterestConfig Config;
};

}  // namespace game
