#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/units/shelters/IShelter.h"

namespace engine {
class Transform;
}

namespace game {

/// A place behind a shelter. Authored relative to the shelter, but returned in world coordinates.
class ShelterHideNode final : public IShelterHideNode {
public:
    Vector3 position{0};
    std::vector<Vector3> ShootPoints;  // beside it, where somebody leans out

    /// Called once per shelter, with its nodes in order. If the shelter is dynamic, they move with it.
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
