#pragma once
#include <string>

#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/missions/IMissionEntity.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/units/IUnit.h"
#include "game/vehicles/ICarAI.h"

namespace game {

struct CarConfiguration;
struct UnitPreset;

struct AbstractMissionEntityConfig : IMissionEntityConfig {
    MissionEntityId Id() const override { return MissionEntityId(entityId); }

    std::string entityId;

    DESCRIBED(AbstractMissionEntityConfig)
};
/// The stage that uses the car or NPC decides on its position.
struct CarMissionEntityConfig : AbstractMissionEntityConfig {
    const CarConfiguration* CarConfig = nullptr;

    DESCRIBED(CarMissionEntityConfig)
};
struct NpcMissionEntityConfig : AbstractMissionEntityConfig {
    const UnitPreset* npcPreset = nullptr;

    DESCRIBED(NpcMissionEntityConfig)
};
struct GameObjectMissionEntityConfig : AbstractMissionEntityConfig {
    void InitializePosition(const IMissionPointProvider& pointsProvider) override;

    GameObjectAssetId assetId;
    MissionPointId positionId;
    Quaternion Rotation{1, 0, 0, 0};  // relative to that point
    Vector3 Position{0};              // relative to that point

    DESCRIBED(GameObjectMissionEntityConfig)
};
struct SceneMissionEntityConfig : AbstractMissionEntityConfig {
    SceneId sceneId;

    DESCRIBED(SceneMissionEntityConfig)
};

class AbstractMissionEntity : public IMissionEntity {
public:
    explicit AbstractMissionEntity(MissionEntityId id) : _id(id) {}
    const MissionEntityId& Id() const override { return _id; }

private:
    MissionEntityId _id;
};
class CarMissionEntity final : public AbstractMissionEntity {
public:
    CarMissionEntity(MissionEntityId id, ICarAI* car) : AbstractMissionEntity(id), _carAI(car) {}
    SceneObject* Entity() const override;  // the car's body
    ICarAI* CarAI() const { return _carAI.Get(); }
    void SetCarAI(ICarAI* car) { _carAI = car; }

private:
    Ref<ICarAI> _carAI;
};
class NpcMissionEntity final : public AbstractMissionEntity {
public:
    NpcMissionEntity(MissionEntityId id, IUnit* unit) : AbstractMissionEntity(id), _unit(unit) {}
    SceneObject* Entity() const override;
    IUnit* Unit() const { return _unit.Get(); }

private:
    Ref<IUnit> _unit;
};
class GameObjectMissionEntity final : public AbstractMissionEntity {
public:
    GameObjectMissionEntity(MissionEntityId id, SceneObject* gameObject)
        : AbstractMissionEntity(id), _gameObject(gameObject) {}
    SceneObject* Entity() const override { return _gameObject.Get(); }

private:
    Ref<SceneObject> _gameObject;
};
class SceneMissionEntity final : public AbstractMissionEntity {
public:
    SceneMissionEntity(MissionEntityId id, SceneId sceneId) : AbstractMissionEntity(id), _sceneId(sceneId) {}
    SceneObject* Entity() const override;  // throws, as a scene has many
    const game::SceneId& SceneId() const { return _sceneId; }

private:
    game::SceneId _sceneId;
};

}  // namespace game
