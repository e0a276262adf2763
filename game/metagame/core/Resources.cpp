/*
 * Does the arithmetic on resources and implements the kinds that carry a key. Add, Subtract and
 * Compare first check that both operands match, then work on the plain amounts. Add and Subtract
 * build their result through Create from a clone of the first operand, so kind and key carry over
 * and neither operand changes.
 */
#include "game/metagame/core/Resources.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"

namespace game {

DESCRIBE(Resource, _amount)
DESCRIBE_DERIVED(Cash, Resource)
DESCRIBE_DERIVED(SafeCash, Resource)
DESCRIBE_DERIVED(AdToken, Resource)
DESCRIBE_DERIVED(InterstitialAdToken, Resource)
DESCRIBE_DERIVED(HeroToken, Resource)
DESCRIBE_DERIVED(CharacterParts, Resource, CharacterId)
DESCRIBE_DERIVED(CharacterShards, Resource, CharacterId)
DESCRIBE_DERIVED(ChestSet, Resource, ChestId)

namespace {

void CheckMatch(const IResource& a, const IResource& b, const char* message) {
    if (!a.IsMatch(b)) throw ArgumentError(message);
}
// Clamps to the range of int: 2147483647 + 1 stays 2147483647 instead of turning into a negative
// amount.
int Saturated(std::int64_t sum) {
    return static_cast<int>(
        std::clamp<std::int64_t>(sum, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

}  // namespace

std::shared_ptr<IResource> Resource::Create(const IResource& resourcePrototype, int amount) {
    std::shared_ptr<IResource> created = resourcePrototype.Clone();
    // IResource has no setter, hence the cast. It throws std::bad_cast if the clone isn't a
    // Resource.
    dynamic_cast<Resource&>(*created).SetAmount(amount);
    return created;
}

std::shared_ptr<IResource> Resource::Add(const IResource& a, const IResource& b) {
    CheckMatch(a, b, "Only matchable resources can be added.");
    // Widened before adding, because an int sum would overflow before Saturated could see it.
    return Create(a, Saturated(std::int64_t{a.Amount()} + b.Amount()));
}

std::shared_ptr<IResource> Resource::Subtract(const IResource& a, const IResource& b) {
    CheckMatch(a, b, "Only matchable resources can be subtracted.");
    return Create(a, Saturated(std::int64_t{a.Amount()} - b.Amount()));
}

int Resource::Compare(const IResource& a, const IResource& b) {
    CheckMatch(a, b, "Only matchable resources can be compared.");
    // 7 against 3 gives 1 - 0 = 1, and 3 against 7 gives 0 - 1 = -1. Subtracting the amounts
    // instead could overflow.
    return (a.Amount() > b.Amount()) - (a.Amount() < b.Amount());
}

std::string Cash::ToString() const { return "Cash:" + std::to_string(Amount()); }
std::string SafeCash::ToString() const { return "SafeCash:" + std::to_string(Amount()); }

CharacterParts::CharacterParts(game::CharacterId characterId, int amount)
    : ResourceOf(amount), CharacterId(characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
}
// The inherited check looks at the type alone. Here the key must be equal too, which keeps Add
// from summing the parts of two different characters.
bool CharacterParts::IsMatch(const IResource& other) const {
    auto* parts = dynamic_cast<const CharacterParts*>(&other);
    return parts != nullptr && parts->CharacterId == CharacterId;
}
std::shared_ptr<IResource> CharacterParts::Clone() const {
    return std::make_shared<CharacterParts>(CharacterId, Amount());
}
// Leaves out the amount, unlike Cash, so 1 part and 50 parts of a character give the same text.
std::string CharacterParts::ToString() const { return CharacterId.Text() + "CharacterParts"; }

CharacterShards::CharacterShards(game::CharacterId characterId, int amount)
    : ResourceOf(amount), CharacterId(characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
}
bool CharacterShards::IsMatch(const IResource& other) const {
    auto* shards = dynamic_cast<const CharacterShards*>(&other);
    return shards != nullptr && shards->CharacterId == CharacterId;
}
std::shared_ptr<IResource> CharacterShards::Clone() const {
    return std::make_shared<CharacterShards>(CharacterId, Amount());
}
std::string CharacterShards::ToString() const { return CharacterId.Text() + "CharacterShards"; }

ChestSet::ChestSet(game::ChestId chestId, int amount) : ResourceOf(amount), ChestId(chestId) {
    AssertUtils::NotEmpty(chestId, "chestId");
}
bool ChestSet::IsMatch(const IResource& other) const {
    auto* chests = dynamic_cast<const ChestSet*>(&other);
    return chests != nullptr && chests->ChestId == ChestId;
}
// Built from id and amount instead of copied, so the constructor's id check runs again.
std::shared_ptr<IResource> ChestSet::Clone() const { return std::make_shared<ChestSet>(ChestId, Amount()); }
std::string ChestSet::ToString() const { return ChestId.Text() + "ChestSet"; }

}  // namespace game
