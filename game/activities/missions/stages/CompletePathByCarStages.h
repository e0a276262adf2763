#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Format.h"
#include "game/activities/missions/stages/AbstractPathStage.h"
#include "game/activities/missions/stages/parts/MissionCar.h"

namespace game {

class CarMissionEntity;
class ICarTrafficService;
class IGameFeaturesConfiguration;
class StaticMessageObjective;

struct CompletePathOnAnyCarStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Добраться до всех точек на [любой] машине."; }

    LocalizationId SideGoalLocalizationId;  // while the player has no car
    std::vector<MissionObjectConfig> Path;

    DESCRIBED(CompletePathOnAnyCarStageConfig)
};
struct CompletePathOnDefiniteCarStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override {
        return Format("Добраться до всех точек на [{0}] машине.", MissionCar::Label(CarId));
    }

    LocalizationId SideGoalLocalizationId;  // while the player is not in the car
    MissionEntityId CarId;
    MissionPointId CarSpawnPoint;
    GameObjectAssetId CarCircleIndicator;  // around the car, if the game shows such circles
    std::vector<MissionObjectConfig> Path;

    DESCRIBED(CompletePathOnDefiniteCarStageConfig)
};

/// Progress on the path only counts while the player is in a car. Until then, he is told to get into one.
template <class TConfig> class AbstractCarPathStage : public AbstractPathStage<TConfig> {
public:
    using AbstractPathStage<TConfig>::AbstractPathStage;

protected:
    bool IsStageComplete() const override { return _isPlayerInCar && _isPlayerCompletePath; }
    void PrepareObjectives();
    void StartWatching();
    virtual bool IsPlayerSitInCar() const = 0;
    virtual void OnSitInCar(bool isIn) = 0;

private:
    Routine Watch();
    void ShowWhatToDo();

    std::shared_ptr<StaticMessageObjective> _reachFinishObjective, _sitToCarObjective;
    bool _isPlayerInCar = false;
    bool _isPlayerCompletePath = false;
};

class CompletePathOnAnyCarStage final : public AbstractCarPathStage<CompletePathOnAnyCarStageConfig> {
public:
    CompletePathOnAnyCarStage(const CompletePathOnAnyCarStageConfig& config,
                              const BaseMissionStageServicesContainer& services)
        : AbstractCarPathStage(config, services) {}

protected:
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override { StartWatching(); }
    bool IsPlayerSitInCar() const override;
    void OnSitInCar(bool /*isIn*/) override {}
};

class CompletePathOnDefiniteCarStage final : public AbstractCarPathStage<CompletePathOnDefiniteCarStageConfig> {
public:
    CompletePathOnDefiniteCarStage(const CompletePathOnDefiniteCarStageConfig& config,
                                   const BaseMissionStageServicesContainer& services,
                                   IGameFeaturesConfiguration* gameFeaturesConfiguration,
                                   ICarTrafficService* carTrafficService);

protected:
    void AddFailConfigs(FailConfigs& configs) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    bool IsPlayerSitInCar() const override;
    void OnSitInCar(bool isIn) override;
    void ClearAssets() override;

private:
    ICarTrafficService& _carTrafficService;
    CarMissionEntity* _carMissionEntity = nullptr;
    std::optional<MissionPointOfInterest> _carPointOfInterest;
    std::optional<MissionObjectPointOfInterest> _carCirclePointOfInterest;
    int _sitInCarAmount = 0;
    bool _useCircleIndicator;
};

}  // namespace game
