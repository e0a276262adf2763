#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/units/shelters/IShelter.h"

namespace engine {
class Transform;
}

namespace game {

/// A place behind a shelter. Authored as seen from the shelter, told in the world.
class ShelterHideNode final : public IShelterHideNode {
public:
    Vector3 position{0};
    std::vector<Vector3> ShootPoints;  // beside it: from where one leans out

    /// Once per shelter: its nodes in their order. Those of a shelter that moves go along.
    static void Settle(std::vector<ShelterHideNode>& nodes, const Transform& shelter, bool isDynamic);

    Vector3 Position() const override;
    std::span<const Vector3> ShootPositions() override;
    IShelterHideNode* NextNode() const override { return _nextNode; }
    IShelterHideNode* PreviousNode() const override { return _previousNode; }
    IShelterHideNode* First() override { return _previousNode ? _previousNode->First() : this; }
    IShelterHideNode* Last() override { return _nextNode ? _nextNode->Last() : this; }

private:
    void Place(const Transform& shelter);

    const Transform* _movingShelter = nullptr;
    Vector3 _position{0};
    std::vector<Vector3> _shootPositions;
    ShelterHideNode* _previousNode = nullptr;
    ShelterHideNode* _nextNode = nullptr;

    DESCRIBED(ShelterHideNode)
};

}  // namespace game
