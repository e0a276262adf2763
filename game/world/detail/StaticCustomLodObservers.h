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

/// For stationary objects. They stay in the grid until removed, even while switched off.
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

/// Switches off something that is too small to see from far away.
class StaticObjectLodObserver : public StaticCustomLodObserver {
protected:
    void OnEnabled() override;
    void OnSetLod(int newLod, int previousLod) override;

private:
    SceneObject* objectToDisable = nullptr;  // may be its own object
    int disableAfterLod = 0;                 // the last level at which it is shown

    DESCRIBED(StaticObjectLodObserver)
};

/// Controls the detail of a breakable prop; a broken one stays hidden.
class DestroyableObjectLodObserver : public StaticCustomLodObserver {
protected:
    void OnSetLod(int newLod, int previousLod) override;

private:
    int disableAfterLod = 1;

    DESCRIBED(DestroyableObjectLodObserver)
};

/// Controls the detail of a pickup at a fixed place, and also stops it from turning.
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

/// Controls the detail of a pickup that was thrown somewhere.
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

/// Registers a shelter in its cell. A shelter costs nothing while nobody is hiding there, so levels have no effect on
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
