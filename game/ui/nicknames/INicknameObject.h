#pragma once
#include <memory>
#include <string>

#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "engine/container/EntryPoints.h"

namespace game {
using namespace engine;

class IUnit;

/// The name over somebody's head.
class INicknameObject : public IDisposable {
public:
    virtual bool IsPlayer() const = 0;
    virtual IReadOnlyReactiveProperty<Vector3>& Position() = 0;
    virtual IReadOnlyReactiveProperty<std::string>& Nickname() = 0;
    virtual IReadOnlyReactiveProperty<bool>& IsInvisible() = 0;
    virtual void StoreListener(Subscription listener) = 0;  // ended along with this object
    virtual void Update() = 0;
};
class INicknameObjectFactory {
public:
    virtual ~INicknameObjectFactory() = default;
    virtual std::shared_ptr<INicknameObject> Create(IUnit* unit, const std::string& name) = 0;
};
class INicknameObjectProvider {
public:
    virtual ~INicknameObjectProvider() = default;
    virtual IReadOnlyReactiveCollection<std::shared_ptr<INicknameObject>>& ObjectSet() = 0;
};
class INicknameObjectStorage {
public:
    virtual ~INicknameObjectStorage() = default;
    virtual void Add(std::shared_ptr<INicknameObject> nicknameObject) = 0;
    virtual void Remove(std::shared_ptr<INicknameObject> nicknameObject) = 0;
};

}  // namespace game
