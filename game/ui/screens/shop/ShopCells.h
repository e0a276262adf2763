/*
 * Builds a list's cells through the view factory and hands them back to it, keeping raw pointers
 * that it doesn't delete.
 */
#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "game/ui/binding/IView.h"

namespace game {

/// The cells of a list of goods, found by their models' ids.
template <class Model, std::string Model::*Id> class ShopCells {
public:
    IView* Add(IComponentViewFactory& factory, const std::shared_ptr<Model>& model, Transform* parent) {
        return _cells.emplace_back(factory.Build(model, parent, true));
    }
    bool Remove(IComponentViewFactory& factory, const Model& model) {
        const auto cell = std::ranges::find_if(_cells, [&model](const IView* view) {
            return dynamic_cast<const Model&>(*view->ViewModel()).*Id == model.*Id;
        });
        if (cell == _cells.end()) return false;
        // Copied out before the erase, which invalidates the iterator; the cell is off the list by
        // the time the factory gets it.
        IView* view = *cell;
        _cells.erase(cell);
        factory.Return(view);
        return true;
    }

private:
    std::vector<IView*> _cells;
};

}  // namespace game
