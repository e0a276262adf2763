/*
 * Turns a piece of content into a change of the game. ApplyContent sends it to Apply, which picks
 * a branch by its type, and then records the receipt. Skills, skins and gadgets whose owner isn't
 * there yet are written among the saved counters and granted by GrantWhatWaits after a hero or
 * gadget arrives. Most listeners are told through Tell, so their failures don't undo a grant. The
 * code changes the state but doesn't ask for a save, which is left to the caller.
 */
#include "game/metagame/shop/ContentModel.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/CharacterSkinProgressionRewardCollectedMetric.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/money/IResourceFlowMediator.h"
#include "game/metagame/money/IResourceModel.h"
#include "game/metagame/progress/IGameMetricWriter.h"
#include "game/metagame/progress/IVehiclesProgressService.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/ICharacterPrioritizedSkillsModel.h"
#include "game/metagame/skills/IGadgetProvider.h"
#include "game/metagame/skills/Skill.h"

namespace game {

BINDING(ContentModel) { builder.Bind<IContentModel, ContentModel>(); }

namespace {

// Gives null when the content is of another type, so each test below can also declare the typed
// pointer it needs.
template <class Kind> const Kind* As(const IContent& content) { return dynamic_cast<const Kind*>(&content); }

template <class List, class Value> bool Contains(const List& list, const Value& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}
// Builds a set over the game's own state, so what is added through it goes into that state.
CharacterSet SetOf(Game& game, ICharacterSetFactory& factory) {
    return factory.Create({game.State(), &game.State()->CharacterSet});
}
// Marked noreturn so that HasUniqueContent may end with it instead of a return value.
[[noreturn]] void ThrowUnsupported(const IContent& content) {
    throw NotImplementedError("The content type " + ShortNameOf(typeid(content)) + " is not supported");
}

// An item already owned isn't listed as unlocked again, and repeated unlocks add no duplicates.
void Unlock(CustomizationInventorySetState& clothes, const CustomizationItemUnlockerContent& content) {
    CustomizationItemId item = content.CustomizationItemId;
    if (Contains(clothes.UnlockedItemSet, item) || Contains(clothes.ObtainedItemSet, item)) return;
    clothes.UnlockedItemSet.push_back(item);
}
// Owning twice adds one entry, but the wish to wear the item is honoured even if it was owned
// before. An entry in UnlockedItemSet stays there.
void Obtain(CustomizationInventorySetState& clothes, const CustomizationItemObtainedContent& content) {
    CustomizationItemId item = content.CustomizationItemId;
    if (!Contains(clothes.ObtainedItemSet, item)) clothes.ObtainedItemSet.push_back(item);
    if (content.IsEquipImmediately) clothes.EquippedItems.Items[content.CustomizationItemType] = item;
}

// Something granted before its hero or gadget waits among the saved counters: "Waiting skill kick": 2
constexpr std::string_view WaitingSkill = "Waiting skill ", WaitingGadget = "Waiting gadget ",
                           WaitingSkin = "Waiting skin ";

// Keeps the larger value when the same thing is granted twice: levels 2 and then 1 stay at 2, and
// a gadget to be equipped once stays so. Indexing creates the entry even for 0, so a gadget that
// need not be equipped is still remembered. Ordinary counters share this map, so their names must
// not start with one of the waiting prefixes.
template <class Id> void Wait(Game& game, std::string_view kind, Id id, int value) {
    int& waiting = game.State()->InternalStats.Data[std::string(kind) + std::string(id.Text())];
    waiting = std::max(waiting, value);
}

}  // namespace

ContentModel::ContentModel(IResourceModel* resourceModel,
                           ICharacterPrioritizedSkillsModel* characterPrioritizedSkillsModel,
                           ICharacterSetFactory* characterSetFactory, ICharacterProvider* characterProvider,
                           IGadgetProvider* gadgetProvider, ISignalObserver* signalObserver,
                           IGameMetricWriter* gameMetricWriter, IResourceFlowMediator* resourceFlowMediator,
                           IVehiclesProgressService* vehiclesProgressService)
    : _resourceModel(AssertUtils::NotNull(resourceModel, "resourceModel")),
      _characterPrioritizedSkillsModel(
          AssertUtils::NotNull(characterPrioritizedSkillsModel, "characterPrioritizedSkillsModel")),
      _characterSetFactory(AssertUtils::NotNull(characterSetFactory, "characterSetFactory")),
      _characterProvider(AssertUtils::NotNull(characterProvider, "characterProvider")),
      _gadgetProvider(AssertUtils::NotNull(gadgetProvider, "gadgetProvider")),
      _signalObserver(AssertUtils::NotNull(signalObserver, "signalObserver")),
      _gameMetricWriter(AssertUtils::NotNull(gameMetricWriter, "gameMetricWriter")),
      _resourceFlowMediator(AssertUtils::NotNull(resourceFlowMediator, "resourceFlowMediator")),
      _vehiclesProgressService(*vehiclesProgressService) {}

// Tells whether granting the content would bring nothing new. Lent heroes and skills are checked
// just like permanent ones. Something that still waits for its owner counts as not owned. A unique
// type without a branch here throws.
bool ContentModel::HasUniqueContent(Game& game, const IUniqueContent& uniqueContent) {
    auto hasSkill = [&](SkillId skillId) {
        std::shared_ptr<SkillOwner> owner = FindSkillOwner(skillId);
        return owner != nullptr && owner->HasSkill(skillId);
    };
    auto hasCharacter = [&](CharacterId characterId) {
        return SetOf(game, _characterSetFactory).HasCharacter(characterId);
    };
    auto hasSkin = [&](CharacterSkinId skinId) {
        std::shared_ptr<Character> owner = _characterProvider.Find(skinId);
        return owner != nullptr && owner->SkinSet().HasSkin(skinId);
    };
    if (auto* skill = As<SkillContent>(uniqueContent)) return hasSkill(skill->SkillId);
    if (auto* skill = As<TemporarySkillContent>(uniqueContent)) return hasSkill(skill->SkillId);
    if (As<CharacterRandomSkillContent>(uniqueContent)) {
        // Counts as owned once no skill is left to pick.
        return FindRandomSkill(game).IsMissing();
    }
    if (auto* character = As<CharacterContent>(uniqueContent)) return hasCharacter(character->CharacterId);
    if (auto* character = As<TemporaryCharacterContent>(uniqueContent)) return hasCharacter(character->CharacterId);
    if (auto* gadget = As<GadgetContent>(uniqueContent)) {
        std::shared_ptr<Character> owner = _characterProvider.Find(gadget->GadgetId);
        return owner != nullptr && owner->GadgetSet().HasGadget(gadget->GadgetId);
    }
    if (auto* skin = As<CharacterSkinContent>(uniqueContent)) return hasSkin(skin->CharacterSkinId);
    if (auto* skin = As<CharacterSkinProgressionRewardContent>(uniqueContent)) return hasSkin(skin->CharacterSkinId);
    ThrowUnsupported(uniqueContent);
}

// The receipt is recorded only if Apply returns, so a grant that throws leaves none. Content put
// aside to wait is recorded now, and not again when it is finally granted.
void ContentModel::ApplyContent(Game& game, const std::shared_ptr<IContent>& content,
                                const ResourceTransactionData& data) {
    Apply(game, *AssertUtils::NotNull(content, "content"));
    _resourceFlowMediator.RecordReceipt(*content, data);
}

// For news about a grant already made. A listener's exception is logged and dropped, because
// letting it out would make a finished grant look failed and skip its receipt.
template <class Signal> void ContentModel::Tell(const Signal& signal) {
    try {
        _signalObserver.Fire(signal);
    } catch (const std::exception&) {
        DevLogs::LogException(std::current_exception());
    }
}

// The first branch whose type fits wins, so a type derived from another must be tested before its
// base. A new content type needs a branch here, and one in HasUniqueContent too if it is unique.
void ContentModel::Apply(Game& game, const IContent& content) {
    CustomizationInventorySetState& clothes = game.State()->CustomizationInventorySet;
    if (auto* resource = As<ResourceContent>(content)) {
        _resourceModel.AddResource(game.Inventory(), *resource->Resource);
    } else if (auto* skill = As<SkillContent>(content)) {
        ApplySkill(game, skill->SkillId, skill->Level);
    } else if (auto* lentSkill = As<TemporarySkillContent>(content)) {
        std::shared_ptr<Character> owner = _characterProvider.Find(lentSkill->SkillId);
        // A lent skill doesn't wait: without its hero it is passed over.
        if (owner != nullptr) owner->AddTemporarySkill(lentSkill->SkillId, lentSkill->Level);
    } else if (auto* character = As<CharacterContent>(content)) {
        std::shared_ptr<Character> added =
            SetOf(game, _characterSetFactory).AddCharacter(character->CharacterId, character->Level);
        Tell(CharacterObtainedSignal{{added->Id(), added->Level()}});
        // The hero must be in the set first, since the waiting items look for their owner again.
        GrantWhatWaits(game);
    } else if (auto* lentCharacter = As<TemporaryCharacterContent>(content)) {
        SetOf(game, _characterSetFactory).AddTemporaryCharacter(lentCharacter->CharacterId, lentCharacter->Level);
    } else if (auto* gadget = As<GadgetContent>(content)) {
        ApplyGadget(game, gadget->GadgetId, gadget->EquipImmediately);
        // The new gadget may be the owner that some waiting skills need.
        GrantWhatWaits(game);
    } else if (auto* skin = As<CharacterSkinContent>(content)) {
        ApplySkin(game, skin->CharacterSkinId);
    } else if (auto* reward = As<CharacterSkinProgressionRewardContent>(content)) {
        _gameMetricWriter.WriteMetric(CharacterSkinProgressionRewardCollectedMetric(reward->CharacterSkinId));
    } else if (As<CharacterRandomSkillContent>(content)) {
        SkillId skillId = FindRandomSkill(game);
        // Thrown before anything changes. HasUniqueContent lets a caller find this out beforehand.
        if (skillId.IsMissing()) {
            throw InvalidOperationError("Can't add random skill to character. No skills available.");
        }
        ApplySkill(game, skillId, 1);
    } else if (auto* weapon = As<WeaponContent>(content)) {
        // Fired directly and not through Tell: here the signal is the whole grant, so a listener's
        // failure must reach the caller and stop the receipt. The same goes for healing below.
        _signalObserver.Fire(WeaponObtainedSignal{weapon->WeaponId, weapon->WeaponAmmo, true});
    } else if (auto* heal = As<HealContent>(content)) {
        _signalObserver.Fire(PlayerHealSignal{heal->HealValue});
    } else if (auto* unlocked = As<CustomizationItemUnlockerContent>(content)) {
        Unlock(clothes, *unlocked);
    } else if (auto* item = As<CustomizationItemObtainedContent>(content)) {
        Obtain(clothes, *item);
    } else if (auto* vehicle = As<VehicleContent>(content)) {
        _vehiclesProgressService.ObtainCar(vehicle->VehicleId);
    } else {
        ThrowUnsupported(content);
    }
}

// Heroes are searched first, then gadgets. Null means that neither has an owner for the skill at
// present.
std::shared_ptr<SkillOwner> ContentModel::FindSkillOwner(SkillId skillId) {
    if (std::shared_ptr<Character> character = _characterProvider.Find(skillId)) return character;
    return _gadgetProvider.Find(skillId);
}

// Tries every waiting entry again. It calls the Apply helpers directly and not Apply, so a granted
// gadget doesn't start this method over from inside itself.
void ContentModel::GrantWhatWaits(Game& game) {
    OrderedMap<std::string, int>& counters = game.State()->InternalStats.Data;
    // A copy to walk through, because the loop removes entries from the live map and Wait may add
    // some back. It also keeps each name valid after its entry is removed.
    const OrderedMap<std::string, int> before = counters;
    auto grant = [&](std::string_view kind, const auto& apply) {
        for (const auto& [name, value] : before.Items()) {
            if (!name.starts_with(kind)) continue;
            // Removed before the attempt: if the owner is still missing, Wait writes the entry
            // anew, and removing it afterwards would lose it. If the attempt throws, the entry
            // stays gone and isn't tried again.
            counters.Remove(name);
            try {
                // Cuts off the prefix, so "Waiting skill kick" with value 2 leads to ApplySkill
                // for "kick" at level 2.
                apply(name.substr(kind.size()), value);
            } catch (const std::exception&) {  // the game no longer has it
                DevLogs::LogException(std::current_exception());
            }
        }
    };
    // Gadgets go before skills, because a waiting skill may belong to a gadget that is granted in
    // this same pass.
    grant(WaitingGadget, [&](const std::string& id, int equip) { ApplyGadget(game, GadgetId(id), equip != 0); });
    grant(WaitingSkin, [&](const std::string& id, int) { ApplySkin(game, CharacterSkinId(id)); });
    grant(WaitingSkill, [&](const std::string& id, int level) { ApplySkill(game, SkillId(id), level); });
}

// Without an owner the skin waits and no signal is sent; listeners hear of it when it is really
// added. The 1 only marks the entry, since a skin has no level.
void ContentModel::ApplySkin(Game& game, CharacterSkinId skinId) {
    std::shared_ptr<Character> owner = _characterProvider.Find(skinId);
    if (owner == nullptr) return Wait(game, WaitingSkin, skinId, 1);
    owner->SkinSet().AddSkin(skinId);
    Tell(CharacterSkinObtainedSignal{skinId});
}

// Adds the skill to whichever hero or gadget owns it, or lets it wait together with its level.
void ContentModel::ApplySkill(Game& game, SkillId skillId, int level) {
    std::shared_ptr<SkillOwner> owner = FindSkillOwner(skillId);
    if (owner == nullptr) return Wait(game, WaitingSkill, skillId, level);
    // Reports the level that the owner gives back after adding, which need not be the one asked
    // for.
    SkillSignal obtained{skillId, owner->AddSkill(skillId, level)->Level()};
    // Heroes and gadgets share the SkillOwner type, so the real type decides which signal goes
    // out.
    if (std::dynamic_pointer_cast<Character>(owner) != nullptr) {
        Tell(CharacterSkillObtainedSignal{obtained});
    } else {
        Tell(GadgetSkillObtainedSignal{obtained});
    }
}

// Adds the gadget and equips it if asked to or if it can be equipped without a swap. Listeners
// hear in order that it was obtained, that another was unequipped if so, and that it was equipped.
void ContentModel::ApplyGadget(Game& game, GadgetId gadgetId, bool equipImmediately) {
    std::shared_ptr<Character> owner = _characterProvider.Find(gadgetId);
    if (owner == nullptr) return Wait(game, WaitingGadget, gadgetId, equipImmediately ? 1 : 0);
    std::shared_ptr<Gadget> gadget = owner->GadgetSet().AddGadget(gadgetId);
    Tell(GadgetObtainedSignal{{gadgetId}});
    if (!equipImmediately && !owner->GadgetSet().CanEquipGadget(gadgetId)) return;  // its place is taken
    GadgetId unequipped;
    // The old gadget of the same family has to leave before the new one is equipped. When nothing
    // was unequipped, no signal is sent for it.
    if (owner->GadgetSet().TryUnequipGadget(gadget->FamilyId(), unequipped)) {
        Tell(GadgetUnequippedSignal{{unequipped}});
    }
    owner->GadgetSet().EquipGadget(gadgetId);
    Tell(GadgetEquippedSignal{{gadgetId}});
}

// Asks for at most one skill from the heroes in the set. An empty answer becomes a missing id,
// which both callers check for. Each call picks anew, so two calls may name different skills.
SkillId ContentModel::FindRandomSkill(Game& game) {
    auto skills = _characterPrioritizedSkillsModel.GetAvailablePrioritizedSkills(
        SetOf(game, _characterSetFactory), SkillPriorityOrder::AllHeroesRandomWithCap, 1);
    return skills.empty() ? SkillId{} : skills.front()->Id();
}

}  // namespace game
