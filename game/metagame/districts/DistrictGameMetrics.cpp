#include "game/metagame/districts/DistrictGameMetrics.h"

#include <initializer_list>
#include <type_traits>
#include <utility>

#include "game/metagame/heroes/CharacterSkinProgressionRewardCollectedMetric.h"

namespace game {

namespace {

// KillEnemyMetric { DistrictId = Harbour }
std::string Describe(const char* kind, std::initializer_list<std::pair<const char*, std::string_view>> members) {
    std::string text = std::string(kind) + " {";
    const char* separator = " ";
    for (const auto& [name, value] : members) {
        text.append(separator).append(name).append(" = ").append(value);
        separator = ", ";
    }
    return text + " }";
}
std::string_view TextOf(const TextId& id) { return id.Value().value_or(""); }
template <class Value>
    requires std::is_enum_v<Value>
std::string_view TextOf(Value value) {
    return TypeOf<Value>().NameOfValue(static_cast<std::int64_t>(value));
}

}  // namespace

std::string CompleteMissionMetric::ToText() const {
    return Describe("CompleteMissionMetric", {{"MissionFamily", TextOf(MissionFamily)},
                                              {"MissionType", TextOf(MissionType)},
                                              {"HasRewardScreen", HasRewardScreen ? "True" : "False"},
                                              {"DistrictId", TextOf(DistrictId)}});
}
std::string KillEnemyMetric::ToText() const {
    return Describe("KillEnemyMetric", {{"DistrictId", TextOf(DistrictId)}});
}
std::string OpenLootBoxMetric::ToText() const {
    return Describe("OpenLootBoxMetric", {{"LootBoxType", TextOf(LootBoxType)}, {"DistrictId", TextOf(DistrictId)}});
}
std::string CharacterSkinProgressionRewardCollectedMetric::ToText() const {
    return Describe("CharacterSkinProgressionRewardCollectedMetric", {{"CharacterSkinId", TextOf(CharacterSkinId)}});
}

}  // namespace game
