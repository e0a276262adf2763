#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

class DestroyableProps;

class IOutpostArea {
public:
    virtual ~IOutpostArea() = default;
    virtual const OutpostId& Id() const = 0;
    virtual void SetActive(bool isVisible) = 0;
};

/// An outpost's props in the city. Hidden until the outpost shows them, and then undamaged again.
class OutpostArea : public Component, public IOutpostArea {
public:
    const OutpostId& Id() const override { return _id; }
    void SetActive(bool isVisible) override;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    OutpostId _id;
    std::vector<Ref<DestroyableProps>> destroyableProps;  // if empty: all those below it

    DESCRIBED(OutpostArea)
};

/// The outpost areas of all loaded scenes.
struct OutpostAreaStorage {
    static void Add(IOutpostArea* area);
    static void Remove(IOutpostArea* area);
    static IOutpostArea* Get(const OutpostId& id);  // nullptr if there is none
};

}  // namespace game
