#pragma once
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {
class SceneObject;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

class ITornadoConfig;
class ITornadoGrabController;

class ITornado {
public:
    virtual ~ITornado() = default;
    virtual Event<ITornadoGrabController*>& OnAddedController() = 0;  // it has caught something
    virtual Event<ITornado*>& OnDestroyTornado() = 0;
    virtual SceneObject* GameObject() const = 0;  // nullptr once destroyed
    virtual Vector3 Position() const = 0;
    virtual void SetDestroyDelay(float delay) = 0;  // s
    virtual void SetPositionAndRotation(Vector3 position, Quaternion rotation) = 0;
    virtual void SetTarget(Transform* target) = 0;
    virtual void SetConfig(const ITornadoConfig& config) = 0;
};
class ITornadoFactory {
public:
    virtual ~ITornadoFactory() = default;
    virtual ITornado* CreateTornado(const std::string& tornadoId) = 0;
    virtual void ReleaseTornado(ITornado* tornado) = 0;
};
class ITornadoService {
public:
    virtual ~ITornadoService() = default;
    virtual ITornado* GetTornado(const std::string& tornadoId) = 0;
    virtual void ReleaseTornado(ITornado* tornado) = 0;
};

}  // namespace game
