/*
 * Builds small pieces of analytics data: the device memory as event data and a reward as a short
 * text. The text comes from testing the reward against known content types in turn, so a new
 * content type needs its own branch here, or it ends in the logged error.
 */
#include "game/services/statistics/AnalyticUtility.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/program/Device.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"

namespace game {

EventData AnalyticUtility::GetSystemMemoryEventData() { return {{"RAM", Device::InMegabytes(Device::Memory())}}; }

std::string AnalyticUtility::GetRewardString(const IContent& reward) {
    if (const auto* resource = dynamic_cast<const ResourceContent*>(&reward)) {
        // A resource other than cash has no return here and goes on through the checks below.
        if (const auto* cash = dynamic_cast<const Cash*>(resource->Resource.get()))
            return Format("Cash {0}", cash->Amount());
    }
    const auto named = [](const char* pattern, const auto& id) { return Format(pattern, id.Text()); };
    if (const auto* skill = dynamic_cast<const SkillContent*>(&reward)) return named("Skill {0}", skill->SkillId);
    // Gives the same text as a lasting skill. Characters and the two skin contents are handled
    // alike, so the text doesn't tell which kind was given.
    if (const auto* skill = dynamic_cast<const TemporarySkillContent*>(&reward))
        return named("Skill {0}", skill->SkillId);
    if (const auto* hero = dynamic_cast<const CharacterContent*>(&reward))
        return named("Character {0}", hero->CharacterId);
    if (const auto* hero = dynamic_cast<const TemporaryCharacterContent*>(&reward)) {
        return named("Character {0}", hero->CharacterId);
    }
    if (const auto* gadget = dynamic_cast<const GadgetContent*>(&reward)) return named("Gadget {0}", gadget->GadgetId);
    if (const auto* skin = dynamic_cast<const CharacterSkinContent*>(&reward)) {
        return named("Skin {0}", skin->CharacterSkinId);
    }
    if (const auto* skin = dynamic_cast<const CharacterSkinProgressionRewardContent*>(&reward)) {
        return named("Skin {0}", skin->CharacterSkinId);
    }
    // For a polymorphic reference typeid yields the actual class, so the log names that one and
    // not IContent.
    Log::Error("The content type " + ShortNameOf(typeid(reward)) + " is not supported");
    return "";
}

}  // namespace game
