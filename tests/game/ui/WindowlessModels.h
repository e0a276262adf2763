/*
 * Makes a view model on first request and keeps it by type in one map; screens and popups share
 * that map, so a type gets the same model from all three calls.
 */
#pragma once
#include <map>
#include <memory>
#include <typeindex>

#include "game/ui/binding/IWindowProvider.h"

namespace game {

/// Models without windows.
struct WindowlessModels final : IWindowProvider {
    std::map<std::type_index, std::shared_ptr<IViewModel>> Made;
    IViewModel* Screen(const ModelType& type) override {
        // Indexing inserts a null entry for a new type, so null here means "not made yet".
        auto& model = Made[type.Info];
        if (model == nullptr) model = type.Make();
        return model.get();
    }
    IViewModel* Popup(const ModelType& type, bool) override { return Screen(type); }
    IViewModel* ShownPopup(const ModelType& type, CompleteAction, bool) override { return Screen(type); }
};

}  // namespace game
