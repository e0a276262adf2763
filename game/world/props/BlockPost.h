#pragma once
#include "engine/base/Event.h"
#include "game/common/pools/PoolableGameObject.h"

namespace game {

/// A road block: barriers, and places for police cars and officers.
class BlockPost : public AbstractPoolableGameObject {
public:
    std::vector<Ref<Transform>> carPoints;
    std::vector<Ref<Transform>> unitPoints;

    Event<BlockPost*>& OnDeactivate() { return _onDeactivate; }
    void Activate() override;
    void Deactivate() override;

private:
    Event<BlockPost*> _onDeactivate;

    DESCRIBED(BlockPost)
};

}  // namespace game
