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

/// A piece of cover for people in a gunfight. They hide behind it, looking along its forward axis towards the side it
/// shields from. Its set area switches it on.
class ShelterController : public Component, public IShelter {
public:
    bool isDynamic = false;                  // part of something that can move, such as a car
    float nodeRadius = 0.3f;                 // m; also sets how far people step out to shoot
    float height = 1;                        // m
    std::vector<ShelterHideNode> hideNodes;  // along its length: usually one, or one at each end

    void Construct(IShelterConfigurations* configurations) { _configurations = configurations; }

    int Id() override;  // in the order they are first requested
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
    Vector3 _hideDirection{0};  // for a static one
    Vector3 _position{0};

    DESCRIBED(ShelterController)
};

}  // namespace game
