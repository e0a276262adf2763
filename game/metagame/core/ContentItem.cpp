/*
 * Builds, checks and clones content items, and describes them and the lines of a drop table.
 */
#include "game/metagame/core/ContentItem.h"

#include "game/common/AssertUtils.h"

namespace game {

DESCRIBE(ContentItem, Content, Rarity, IsHide)
DESCRIBE(ContentDropData, Weight, Content)

ContentItem::ContentItem(std::shared_ptr<IContent> content, game::Rarity rarity, bool hideByDefault)
    : Content(std::move(content)), Rarity(rarity), IsHide(hideByDefault) {
    AfterRead();
}

ContentItem ContentItem::Clone() const {
    // A default-made item has no content, so this has to come before the call through the pointer.
    AssertUtils::NotNull(Content, "content");
    // Goes through the constructor, which checks the cloned content again.
    return {Content->Clone(), Rarity, IsHide};
}

void ContentItem::AfterRead() { AssertUtils::NotNull(Content, "content"); }

}  // namespace game
