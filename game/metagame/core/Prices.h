#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "game/metagame/core/IPrice.h"
#include "game/metagame/core/IResource.h"

namespace game {
using namespace engine;

struct FreePrice final : IPrice {
    bool IsZero() const override { return true; }

    DESCRIBED(FreePrice)
};

/// All of these resources are taken from the inventory.
struct ResourcePrice final : IPrice {
    ResourcePrice() = default;
    explicit ResourcePrice(std::vector<std::shared_ptr<IResource>> resources) : Resources(std::move(resources)) {}
    static const std::shared_ptr<ResourcePrice>& Zero();

    bool IsZero() const override { return Resources.empty(); }  // an amount of 0 is a price too
    /// The first of this kind, or nullptr.
    template <class Kind> std::shared_ptr<Kind> FindResource() const {
        for (const auto& resource : Resources) {
            if (auto found = std::dynamic_pointer_cast<Kind>(resource)) return found;
        }
        return nullptr;
    }

    std::vector<std::shared_ptr<IResource>> Resources;

    DESCRIBED(ResourcePrice)
};

}  // namespace game
