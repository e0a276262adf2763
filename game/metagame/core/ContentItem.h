#pragma once
#include <memory>

#include "engine/base/Type.h"
#include "game/metagame/core/IContent.h"
#include "game/metagame/core/Rarity.h"

namespace game {
using namespace engine;

/// One item of a drop or reward. Copies share the content, clones have their own.
struct ContentItem {
    ContentItem() = default;
    ContentItem(std::shared_ptr<IContent> content, game::Rarity rarity, bool hideByDefault);
    ContentItem Clone() const;
    void AfterRead();

    std::shared_ptr<IContent> Content;
    game::Rarity Rarity = game::Rarity::None;
    bool IsHide = false;  // until the player turns over its card

    DESCRIBED(ContentItem)
};

/// One line of a drop table.
struct ContentDropData {
    int Weight = 0;  // relative to the others
    std::shared_ptr<IContent> Content;

    DESCRIBED(ContentDropData)
};

}  // namespace game
