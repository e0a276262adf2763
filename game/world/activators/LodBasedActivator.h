#pragma once
#include <functional>

#include "engine/container/EntryPoints.h"
#include "game/world/activators/IActivator.h"
#include "game/world/detail/ICustomLodGrid.h"

namespace game {

/// Switches on or off with the level of detail of its place: the nearer the camera, the lower the level. It costs
/// nothing between changes.
class LodBasedActivator final : public Lifetime, public IActivator, public IDisposable, public ICustomLodObserver {
public:
    using Predicate = std::function<bool(int newLod, int previousLod)>;  // the previous one is -1 at first

    LodBasedActivator(Vector3 position, ICustomLodGrid* lodGrid, Predicate activationPredicate);

    Event<bool>& OnChangeState() override { return _onChangeState; }
    bool IsActive() const override { return _isActive; }
    void SetIsActive(bool isActive);
    void Dispose() override;
    Vector3 Position() const override { return _position; }
    std::array<int, 2> Address() const override { return _address; }
    void SetLod(int lod) override;
    bool IsAddressExist() const { return _address[0] != -1 && _address[1] != -1; }

private:
    Event<bool> _onChangeState;
    Vector3 _position;
    std::array<int, 2> _address{-1, -1};  // of its cell; -1: outside the grid
    Predicate _activationPredicate;
    ICustomLodGrid* _lodGrid;
    int _currentLODIndex = -1;
    bool _isActive = false;
};

}  // namespace game
