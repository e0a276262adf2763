#pragma once
#include <memory>

namespace game {

class IMovementStateMachine;
class IUnit;
struct ThirdPersonMovementSettings;

class IMovementStateMachineFactory {
public:
    virtual ~IMovementStateMachineFactory() = default;
    virtual std::shared_ptr<IMovementStateMachine> GetStateMachine(const ThirdPersonMovementSettings& settings) = 0;
};

class IAbstractMovementStateMachineFactory {
public:
    virtual ~IAbstractMovementStateMachineFactory() = default;
    virtual std::shared_ptr<IMovementStateMachineFactory> GetFactory(IUnit* unit) = 0;
    virtual std::shared_ptr<IMovementStateMachine> GetStateMachine(IUnit* unit) = 0;
};

}  // namespace game
