#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/world/detail/ICustomLodGrid.h"

namespace game {

class CustomLodManager;

/// Registers its object in a grid, and reacts when its cell gets nearer or farther.
class AbstractCustomLodObserver : public Component, public ICustomLodObserver {
public:
    static constexpr std::array<int, 2> InvalidAddress{-1, -1};

    std::array<int, 2> Address() const override { return _address; }
    bool IsAddressExist() const { return _address != InvalidAddress; }
    void SetLod(int lod) override;
    void TryRegisterToGrid();
    void UnregisterFromGrid();
    void UpdateCell();  // call after a move: finds the object's current cell

protected:
    virtual ICustomLodGrid* GetGrid(const CustomLodManager& manager) const = 0;
    virtual void OnAwake() {}
    virtual void OnSetLod(int newLod, int previousLod) = 0;  // -1: it wasn't in a grid
    virtual void OnUnregisterFromGrid() {}

    void OnCreated() override;
    void OnDestroyed() override;

private:
    std::array<int, 2> _address = InvalidAddress;
    int _currentLODIndex = -1;
    Ref<ICustomLodGrid> _lodGrid;  // none without services

    DESCRIBED(AbstractCustomLodObserver)
};

}  // namespace game
