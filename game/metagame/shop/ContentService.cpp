/*
 * Grants content to a game and decides what to give in place of things already owned. A grant is
 * first cut to the cash limit, then applied by the content model, and any chests in it are opened
 * at once, with their finds going through the same path again. NewOrPaidOut is a separate step
 * that only rewrites a list of rewards and grants nothing. Chest finds and the full-pockets flag
 * are kept in the service for callers to read after a grant.
 */
#include "game/metagame/shop/ContentService.h"

#include <algorithm>
#include <cstdint>

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/clothes/IUnitInventoryViewConfiguration.h"
#include "game/metagame/clothes/UnitInventoryViewConfig.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/core/ChestDrop.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/money/IResourceModel.h"
#include "game/metagame/services/IContentAnalyticService.h"
#include "game/metagame/shop/IChestModel.h"
#include "game/metagame/shop/IContentModel.h"
#include "game/metagame/skills/ICharacterSkillConfiguration.h"
#include "game/metagame/skills/Skill.h"

namespace game {

BINDING(ContentService) { builder.Bind<IContentService, ContentService>(); }

namespace {

/// Money given for something already owned: about as much as chests of that rarity hold.
int WorthOf(Rarity rarity) {
    switch (rarity) {
        case Rarity::Legendary:
            return 6000;
        case Rarity::Epic:
            return 1800;
        case Rarity::Rare:
            return 700;
        case Rarity::Uncommon:
            return 250;
        // Any rarity without a case of its own pays 60, including one added later.
        default:
            return 60;
    }
}

/// nullptr: it doesn't cost cash.
std::shared_ptr<IContent> CashFor(const IPrice* price) {
    // A null price is fine: the cast of a null pointer gives null, and so does the function.
    const auto* resources = dynamic_cast<const ResourcePrice*>(price);
    const auto cash = resources == nullptr ? nullptr : resources->FindResource<SafeCash>();
    if (cash == nullptr) return nullptr;
    return std::make_shared<ResourceContent>(std::make_shared<SafeCash>(cash->Amount()));
}

}  // namespace

void ContentService::ApplyContent(Game& game, const std::vector<std::shared_ptr<IContent>>& contents,
                                  const ResourceTransactionData& data) {
    for (const auto& content : contents) ApplyContent(game, content, data);
}

void ContentService::ApplyContent(Game& game, const std::shared_ptr<IContent>& content,
                                  const ResourceTransactionData& data) {
    std::shared_ptr<IContent> granted = WithinCashLimit(game, *AssertUtils::NotNull(content, "content"));
    if (granted == nullptr) return;
    // The grant comes before the opening, because Open works on the game's inventory, where the
    // chests have to be by then.
    _contentModel.ApplyContent(game, granted, data);
    OpenChests(game, *granted, data);
}

std::vector<std::shared_ptr<IContent>> ContentService::NewOrPaidOut(Game& game,
                                                                    std::vector<std::shared_ptr<IContent>> rewards) {
    for (auto& reward : rewards) {
        // Each reward is compared with the game as it stands, since nothing is granted in this
        // loop. A null answer keeps the reward, either because it is new or because no cash price
        // is known for it.
        if (auto instead = InsteadOf(game, *reward)) reward = std::move(instead);
    }
    return rewards;
}

std::shared_ptr<IContent> ContentService::InsteadOf(Game& game, const IContent& content) {
    if (const auto* taught = dynamic_cast<const SkillContent*>(&content)) {
        const auto hero = _characterProvider.Find(taught->SkillId);
        const auto skill = hero == nullptr ? nullptr : hero->FindSkill(taught->SkillId);
        // Having the skill isn't enough to replace the reward: with the skill at level 2, a reward
        // of level 3 is still an improvement and stays as it is.
        if (skill == nullptr || skill->Level() < taught->Level) return nullptr;
        // One step above the present level, not above the reward's: a level 1 reward for a skill
        // at level 4 becomes level 5.
        if (skill->CanLevelUp()) return std::make_shared<SkillContent>(taught->SkillId, skill->Level() + 1);
        // There is no next level to price here, so the lookup uses the level below: a skill that
        // stops at 5 asks with 4. The temporary price lives until the end of the statement, and
        // CashFor copies the amount out of it.
        return CashFor(_characterSkillConfiguration.GetLevelUpPrice(taught->SkillId, skill->Level() - 1).get());
    }
    if (const auto* joining = dynamic_cast<const CharacterContent*>(&content)) {
        const auto hero = _characterProvider.Get(joining->CharacterId);
        // The same steps as for skills: a higher level is kept, a lower or equal one becomes the
        // next level, and a hero at the top is paid out.
        if (hero->Level() < joining->Level) return nullptr;
        if (!hero->HasMaxLevel()) return std::make_shared<CharacterContent>(joining->CharacterId, hero->Level() + 1);
        return CashFor(_characterConfiguration.GetLevelUpPrice(joining->CharacterId, hero->Level() - 1).get());
    }
    if (!IsOwned(game, content)) return nullptr;
    if (const auto* look = dynamic_cast<const CharacterSkinContent*>(&content)) {
        return CashFor(
            _characterProvider.Find(look->CharacterSkinId)->SkinSet().FindSkin(look->CharacterSkinId)->Price().get());
    }
    // IsOwned is true only for clothes and skins, and skins have returned above, so this reference
    // cast can't throw. If IsOwned learns another type, it needs its own branch before this line.
    const auto& clothes = dynamic_cast<const CustomizationItemObtainedContent&>(content);
    const auto* item = _unitInventoryViewConfiguration.GetViewConfig(clothes.CustomizationItemId);
    return item == nullptr ? nullptr : CashFor(item->Price.get());
}

/// Chests are opened as soon as they are given: nobody carries closed ones around.
void ContentService::OpenChests(Game& game, const IContent& content, const ResourceTransactionData& data) {
    const auto* resource = dynamic_cast<const ResourceContent*>(&content);
    const auto* chests = resource == nullptr ? nullptr : dynamic_cast<const ChestSet*>(resource->Resource.get());
    if (chests == nullptr) return;
    for (int i = 0; i < chests->Amount(); ++i) {
        const ChestDropResult opened = _chestModel->Open(game.Inventory(), chests->ChestId);
        for (const ChestDropItem& item : opened.DropItems()) {
            // Decide first, grant second: after the grant, the item would count as owned and turn
            // into money. Going item by item also means that the second of two equal skins in a
            // chest sees the first and is paid out.
            std::shared_ptr<IContent> found = UseOf(game, item.ContentItem);
            // Goes through the full grant again, so found cash meets the limit and a chest inside
            // a chest is opened too.
            ApplyContent(game, found, data);
            // Moved only after the grant has used it. The list shows what was found, even if the
            // cash limit kept part of it out.
            _foundInChests.push_back(std::move(found));
        }
    }
}

/// Turns a random skill into a particular one, and anything already owned into money.
std::shared_ptr<IContent> ContentService::UseOf(Game& game, const ContentItem& item) {
    if (dynamic_cast<const CharacterRandomSkillContent*>(item.Content.get()) != nullptr) {
        // When no skill is left to teach, control falls through to the payment below, as it does
        // for owned items: an Epic one becomes 1800.
        const SkillId skill = _contentModel.FindRandomSkill(game);
        if (!skill.IsMissing()) return std::make_shared<SkillContent>(skill, 1);
    } else if (!IsOwned(game, *item.Content)) {
        return item.Content;
    }
    return std::make_shared<ResourceContent>(std::make_shared<SafeCash>(WorthOf(item.Rarity)));
}

bool ContentService::IsOwned(Game& game, const IContent& content) {
    if (const auto* clothes = dynamic_cast<const CustomizationItemObtainedContent*>(&content)) {
        const auto& owned = game.State()->CustomizationInventorySet.ObtainedItemSet;
        return std::find(owned.begin(), owned.end(), clothes->CustomizationItemId) != owned.end();
    }
    const auto* skin = dynamic_cast<const CharacterSkinContent*>(&content);
    // Other kinds of content, such as resources, skills and heroes, are never reported as owned
    // here.
    return skin != nullptr && _contentModel.HasUniqueContent(game, *skin);
}

std::shared_ptr<IContent> ContentService::WithinCashLimit(Game& game, const IContent& content) {
    auto* resource = dynamic_cast<const ResourceContent*>(&content);
    auto* cash = resource == nullptr ? nullptr : dynamic_cast<const Cash*>(resource->Resource.get());
    // Content other than Cash passes through as a clone and leaves _arePocketsFull as it was.
    if (cash == nullptr) return content.Clone();

    const std::int64_t limit = _gameFeaturesConfiguration.CityCashLimit();
    const std::int64_t current = _resourceModel.GetResourceAmount(game.Inventory(), *cash);
    _arePocketsFull = current + cash->Amount() > limit;
    if (current >= limit) {
        _contentAnalyticService.CityCashBurned(cash->Amount());
        return nullptr;
    }
    // With a limit of 1000, 900 in hand and a grant of 250, the excess is 150: that much is
    // reported as burned and 100 is granted.
    const std::int64_t excess = current + cash->Amount() - limit;
    if (excess < 0) return content.Clone();
    _contentAnalyticService.CityCashBurned(static_cast<int>(excess));
    // Both casts to int hold: current is below the limit and the excess isn't negative, so neither
    // part is larger than the granted amount.
    return std::make_shared<ResourceContent>(std::make_shared<Cash>(static_cast<int>(limit - current)));
}

}  // namespace game
