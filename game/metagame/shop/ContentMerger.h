/*
 * Declares the merger. Combine also shortens the list it is given, so pass a copy to keep it.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/shop/IContentMerger.h"

namespace game {
using namespace engine;

class ContentMerger final : public Implements<IContentMerger> {
public:
    std::vector<std::shared_ptr<IContent>> Combine(std::vector<std::shared_ptr<IContent>>& contentSet) override;
};

}  // namespace game
