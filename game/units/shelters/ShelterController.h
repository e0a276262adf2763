#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/shelters/IShelter.h"
#include "game/units/shelters/ShelterHideNode.h"
#include "game/units/shelters/ShelterOccupationRepository.h"
#include "game/units/shelters/ShelterState.h"

namespace game {

class IShelterConfigurations;

/// A piece of cover for people in a gunfight. They stand behind it and look along its forward axis, through it, to the
/// side from which it shields. Its set area switches it on.
class ShelterController : public Component, public IShelter {
public:
    bool isDynamic = false;                  // it moves, as that of a car does
    float nodeRadius = 0.3f;                 // m; how far one steps out to shoot goes with it
    float height = 1;                        // m
    std::vector<ShelterHideNode> hideNodes;  // along its length: mostly one, or its two ends

    void Construct(IShelterConfigurations* configurations) { _configurations = configurations; }

    int Id() override;  // in the order in which they are first asked
    Vector3 HideDirection() const override;
    Vector3 Position() const override;
    float Height() const override { return height; }
    IShelterHideNode* HideNode() override { return hideNodes.empty() ? nullptr : &hideNodes.front(); }
    IShelterOccupationRepository& OccupationRepository() override { return _occupationRepository; }
    IShelterState& State() override { return _state; }
    ObstacleState GetObstacleStateForTarget(Vector3 target) override;
    ShelterShootState UpdateShootState(Vector3 shootTarget, Vector3 unitPosition) override;
    Vector3 GetClosestHidePosition(Vector3 currentPosition) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    ObstacleState GetObstacleState(Vector3 target, Vector3 shootPosition) const;

    IShelterConfigurations* _configurations = nullptr;
    ShelterState _state{*this};
    ShelterOccupationRepository _occupationRepository;
    int _id = 0;
    Vector3 _hideDirection{0};  // of one that stands still
    Vector3 _position{0};

    DESCRIBED(ShelterController)
};

}  // namespace game
