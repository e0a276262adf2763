#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "game/common/pools/PoolableGameObject.h"

namespace game {

class DestroyableProps;
class ICarAI;

/// A road block: barriers, and places for police cars and officers.
class BlockPost : public AbstractPoolableGameObject {
public:
    std::vector<Ref<Transform>> carPoints;
    std::vector<Ref<Transform>> unitPoints;
    std::vector<Ref<ICarAI>> ParkedCars;

    Event<BlockPost*>& OnDeactivate() { return _onDeactivate; }
    void Activate() override;
    void Deactivate() override;

protected:
    void OnCreated() override;

private:
    struct Barrier {
        DestroyableProps* Props;
        Vector3 Place;  // in the road block's own space, like the next one
        Quaternion Rotation;
    };
    std::vector<Barrier> _barriers;
    Event<BlockPost*> _onDeactivate;

    DESCRIBED(BlockPost)
};

}  // namespace game
