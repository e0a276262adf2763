#pragma once
#include "game/common/scene/IStaticCustomLodObserver.h"
#include "game/world/detail/MovingCustomLodObserver.h"

namespace engine {
class SceneObject;
}

namespace game {

class DestroyableProps;
class ShelterController;
class Throwable;

/// On something that stands still. It stays in its grid until it is told otherwise, also while it is switched off.
class StaticCustomLodObserver : public AbstractCustomLodObserver, public IStaticCustomLodObserver {
public:
    Vector3 Position() const override { return _position; }
    void UpdatePositionAndCell() override;
    void DisableLodObserver() override { UnregisterFromGrid(); }

protected:
    ICustomLodGrid* GetGrid(const CustomLodManager& manager) const override;
    void OnAwake() override { TakePosition(); }
    void TakePosition();

private:
    Vector3 _position{0};

    DESCRIBED(StaticCustomLodObserver)
};

/// Switches something off that nobody can make out from far away.
class StaticObjectLodObserver : public StaticCustomLodObserver {
protected:
    void OnEnabled() override;
    void OnSetLod(int newLod, int previousLod) override;

private:
    SceneObject* objectToDisable = nullptr;  // may be its own
    int disableAfterLod = 0;                 // the last level at which it is there

    DESCRIBED(StaticObjectLodObserver)
};

/// Detail of a prop that can be broken; one that is broken stays gone.
class DestroyableObjectLodObserver : public StaticCustomLodObserver {
protected:
    void OnSetLod(int newLod, int previousLod) override;

private:
    int disableAfterLod = 1;

    DESCRIBED(DestroyableObjectLodObserver)
};

/// Detail of a pickup at a fixed place, which also stops turning.
class StaticCollectableObjectLodObserver : public StaticCustomLodObserver {
protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnSetLod(int newLod, int previousLod) override;
    void OnUnregisterFromGrid() override { Show(true); }

private:
    void Show(bool isShown);

    Ref<Throwable> throwable;
    SceneObject* objectToDisable = nullptr;
    int disableAfterLod = 0;

    DESCRIBED(StaticCollectableObjectLodObserver)
};

/// Detail of a pickup that was thrown somewhere.
class CollectableObjectLodObserver : public MovingCustomLodObserver {
protected:
    ICustomLodGrid* GetGrid(const CustomLodManager& manager) const override;
    void OnUpdate() override;
    void OnSetLod(int newLod, int previousLod) override;
    void OnUnregisterFromGrid() override;

private:
    SceneObject* objectToDisable = nullptr;
    int disableAfterLod = 0;

    DESCRIBED(CollectableObjectLodObserver)
};

/// Counts a shelter among what its cell holds. A shelter costs nothing while nobody hides there, so no level changes
/// it.
class StaticShelterLodObserver : public StaticCustomLodObserver {
protected:
    void OnAwake() override;
    void OnSetLod(int /*newLod*/, int /*previousLod*/) override {}

private:
    Ref<ShelterController> shelter;
    int disableAfterLod = 0;

    DESCRIBED(StaticShelterLodObserver)
};

}  // namespace game
