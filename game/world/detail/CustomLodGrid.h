#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "engine/container/Implements.h"
#include "game/world/detail/ICustomLodGrid.h"

namespace game {

class CustomLodGridConfigurations;

/// Divides the map into squares, each with one level of detail for everything in it. When the camera enters another
/// square, the squares around it are updated, a few each frame.
class CustomLodGrid final : public Implements<ICustomLodGrid> {
public:
    explicit CustomLodGrid(const CustomLodGridConfigurations& configurations);

    void UpdateAnchorPosition(Vector2 anchorPosition) override;
    bool TryRegister(ICustomLodObserver* observer, std::array<int, 2>& cellAddress) override;
    void Unregister(ICustomLodObserver* observer) override;
    bool TryGetCellIndex(Vector2 position, std::array<int, 2>& index) const override;

private:
    struct LodGridCell {
        Vector2 Center{0};
        std::vector<ICustomLodObserver*> Observers;
        int LodLevel = 0;
    };
    struct UpdateCustomLodWork {
        bool UpdateAll = false;
        std::array<int, 2> Center{};
        std::array<int, 2> First{}, Last{};  // inclusive
        int Progress = 0;                    // number of finished cells
    };
    LodGridCell& Cell(std::array<int, 2> index);
    bool IsValid(std::array<int, 2> index) const;
    void UpdateLodLevel(LodGridCell& cell);
    UpdateCustomLodWork CreateUpdateLodLevelWork(bool updateAll) const;
    bool PerformWork(UpdateCustomLodWork& work);

    std::array<int, 2> _gridResolution;
    Vector2 _gridOrigin;
    float _cellSize;
    std::vector<LodGridCell> _grid;
    int _updateLodLevelRadius;  // cells
    int _maxCellUpdatesAtFrame;
    std::shared_ptr<ILodLevelResolver> _lodLevelResolver;
    std::deque<UpdateCustomLodWork> _workSet;  // the first one is in progress
    std::array<int, 2> _currentAnchorCellIndex{-1, -1};
    Vector2 _lastAnchorPosition{0};
};

}  // namespace game
