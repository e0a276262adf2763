#pragma once
#include <compare>
#include <memory>
#include <string>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/metagame/core/IResource.h"

namespace game {
using namespace engine;

/// An amount may be zero or negative. Sums are clamped instead of overflowing.
class Resource : public IResource {
public:
    int Amount() const override { return _amount; }
    void SetAmount(int value) { _amount = value; }

    /// A resource of the same kind and key, with another amount.
    static std::shared_ptr<IResource> Create(const IResource& resourcePrototype, int amount);
    // An error if the two don't match.
    static std::shared_ptr<IResource> Add(const IResource& a, const IResource& b);
    static std::shared_ptr<IResource> Subtract(const IResource& a, const IResource& b);
    static int Compare(const IResource& a, const IResource& b);  // -1, 0 or 1

protected:
    Resource() = default;
    explicit Resource(int amount) : _amount(amount) {}

private:
    int _amount = 0;

    DESCRIBED(Resource)
};

/// Arithmetic between resources of one kind. Two with different keys can't even be compared.
template <class Kind> class ResourceOf : public Resource {
public:
    using Resource::Resource;
    bool IsMatch(const IResource& other) const override { return dynamic_cast<const Kind*>(&other) != nullptr; }
    std::shared_ptr<IResource> Clone() const override {
        return std::make_shared<Kind>(static_cast<const Kind&>(*this));
    }

    void Add(const Kind& other) { SetAmount(Resource::Add(*this, other)->Amount()); }
    void Subtract(const Kind& other) { SetAmount(Resource::Subtract(*this, other)->Amount()); }
    friend bool operator==(const Kind& a, const Kind& b) { return Resource::Compare(a, b) == 0; }
    friend std::strong_ordering operator<=>(const Kind& a, const Kind& b) { return Resource::Compare(a, b) <=> 0; }
};

/// Money that the player carries and may lose.
class Cash final : public ResourceOf<Cash> {
public:
    Cash() = default;
    explicit Cash(int amount) : ResourceOf(amount) {}
    std::string ToString() const override;

    DESCRIBED(Cash)
};
/// Money kept in the safe house.
class SafeCash final : public ResourceOf<SafeCash> {
public:
    SafeCash() = default;
    explicit SafeCash(int amount) : ResourceOf(amount) {}
    std::string ToString() const override;

    DESCRIBED(SafeCash)
};
/// A price in these is paid by watching a rewarded ad.
class AdToken final : public ResourceOf<AdToken> {
public:
    AdToken() = default;
    explicit AdToken(int amount) : ResourceOf(amount) {}
    std::string ToString() const override { return "AdToken"; }

    DESCRIBED(AdToken)
};
/// A price in these is paid by watching an interstitial ad.
class InterstitialAdToken final : public ResourceOf<InterstitialAdToken> {
public:
    InterstitialAdToken() = default;
    explicit InterstitialAdToken(int amount) : ResourceOf(amount) {}
    std::string ToString() const override { return "InterstitialAdToken"; }

    DESCRIBED(InterstitialAdToken)
};
class HeroToken final : public ResourceOf<HeroToken> {
public:
    HeroToken() = default;
    explicit HeroToken(int amount) : ResourceOf(amount) {}
    std::string ToString() const override { return "HeroToken"; }

    DESCRIBED(HeroToken)
};

/// Collected towards unlocking a character.
class CharacterParts final : public ResourceOf<CharacterParts> {
public:
    CharacterParts() = default;
    CharacterParts(game::CharacterId characterId, int amount);
    bool IsMatch(const IResource& other) const override;
    std::shared_ptr<IResource> Clone() const override;
    std::string ToString() const override;

    game::CharacterId CharacterId;

    DESCRIBED(CharacterParts)
};
class CharacterShards final : public ResourceOf<CharacterShards> {
public:
    CharacterShards() = default;
    CharacterShards(game::CharacterId characterId, int amount);
    bool IsMatch(const IResource& other) const override;
    std::shared_ptr<IResource> Clone() const override;
    std::string ToString() const override;

    game::CharacterId CharacterId;

    DESCRIBED(CharacterShards)
};
/// Unopened chests of one kind.
class ChestSet final : public ResourceOf<ChestSet> {
public:
    ChestSet() = default;
    ChestSet(game::ChestId chestId, int amount);
    bool IsMatch(const IResource& other) const override;
    std::shared_ptr<IResource> Clone() const override;
    std::string ToString() const override;

    game::ChestId ChestId;

    DESCRIBED(ChestSet)
};

}  // namespace game
