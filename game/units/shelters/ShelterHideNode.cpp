#include "game/units/shelters/ShelterHideNode.h"

#include "engine/scene/Transform.h"

namespace game {

DESCRIBE(ShelterHideNode, position, ShootPoints)

void ShelterHideNode::Settle(std::vector<ShelterHideNode>& nodes, const Transform& shelter, bool isDynamic) {
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        nodes[i]._previousNode = i == 0 ? nullptr : &nodes[i - 1];
        nodes[i]._nextNode = i + 1 == nodes.size() ? nullptr : &nodes[i + 1];
        nodes[i]._movingShelter = isDynamic ? &shelter : nullptr;
        nodes[i].Place(shelter);
    }
}

Vector3 ShelterHideNode::Position() const { return _movingShelter ? _movingShelter->ToWorld(position) : _position; }

std::span<const Vector3> ShelterHideNode::ShootPositions() {
    if (_movingShelter) Place(*_movingShelter);
    return _shootPositions;
}

void ShelterHideNode::Place(const Transform& shelter) {
    _position = shelter.ToWorld(position);
    _shootPositions.resize(ShootPoints.size());
    for (std::size_t i = 0; i < ShootPoints.size(); ++i) {
        _shootPositions[i] = shelter.ToWorld(ShootPoints[i]);
    }
}

}  // namespace game
