/*
 * Turns metrics into readable text with one shared formatter, so that they all have the same form:
 * the kind, then its members as name and value pairs in braces.
 */
#include "game/metagame/districts/DistrictGameMetrics.h"

#include <initializer_list>
#include <type_traits>
#include <utility>

#include "game/metagame/heroes/CharacterSkinProgressionRewardCollectedMetric.h"

namespace game {

namespace {

// KillEnemyMetric { DistrictId = Harbour }
std::string Describe(const char* kind, std::initializer_list<std::pair<const char*, std::string>> members) {
    std::string text = std::string(kind) + " {";
    // The first member follows a space and later ones a comma, so A = 1 and B = 2 give "Kind { A =
    // 1, B = 2 }". With no members the result is "Kind { }".
    const char* separator = " ";
    for (const auto& [name, value] : members) {
        text.append(separator).append(name).append(" = ").append(value);
        separator = ", ";
    }
    return text + " }";
}

}  // namespace

std::string CompleteMissionMetric::ToText() const {
    // Members appear in the order listed here, with the inherited DistrictId last.
    return Describe("CompleteMissionMetric", {{"MissionFamily", NameOf(MissionFamily)},
                                              {"MissionType", NameOf(MissionType)},
                                              {"HasRewardScreen", HasRewardScreen ? "True" : "False"},
                                              {"DistrictId", DistrictId.Text()}});
}
std::string KillEnemyMetric::ToText() const { return Describe("KillEnemyMetric", {{"DistrictId", DistrictId.Text()}}); }
std::string OpenLootBoxMetric::ToText() const {
    return Describe("OpenLootBoxMetric", {{"LootBoxType", NameOf(LootBoxType)}, {"DistrictId", DistrictId.Text()}});
}
// Declared with the hero metrics but defined here, where it can use the local Describe.
std::string CharacterSkinProgressionRewardCollectedMetric::ToText() const {
    return Describe("CharacterSkinProgressionRewardCollectedMetric", {{"CharacterSkinId", CharacterSkinId.Text()}});
}

}  // namespace game
