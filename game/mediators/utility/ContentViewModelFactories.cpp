/*
 * Turns game content such as resources, weapons, heroes and skins into what the UI shows: a name
 * id, an item with icon and amount, or a reward line. The classes tell kinds of content apart with
 * dynamic casts, and differ in how they treat a kind they don't know: the converter throws, the
 * item factory sets only the rarity, and the reward factory logs an error and returns null. The
 * reward factory takes its names from the converter, while the item factory works independently of
 * both.
 */
#include "game/mediators/utility/ContentViewModelFactories.h"

#include <typeinfo>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/container/Implements.h"
#include "engine/text/Localisation.h"
#include "game/common/Binding.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/mediators/utility/ContentToLocalizationIdConfig.h"
#include "game/metagame/core/ContentItem.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/heroes/ICharacterSkinConfiguration.h"
#include "game/metagame/money/ICashIconConfiguration.h"
#include "game/ui/common/CommonViewModels.h"
#include "game/ui/common/ResourcesViewSettings.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {
namespace {

// Also true for types derived from Kind, unlike the exact type comparison in
// ContentToLocalizationIdConverter::NameOf.
template <class Kind> bool Is(const IResource& resource) { return dynamic_cast<const Kind*>(&resource) != nullptr; }

// Most names are built from a fixed area and the content's own id, so new ids need no entry in the
// configuration. Only weapons and plain resources are looked up there.
class ContentToLocalizationIdConverter final : public Implements<IContentToLocalizationIdConverter, IInitializable> {
public:
    explicit ContentToLocalizationIdConverter(IConfigProviderService* configProviderService)
        : _configProviderService(configProviderService) {}
    void Initialize() override { _config = _configProviderService->Get<ContentToLocalizationIdConfig>(); }

    // Returns an id for the localization, not translated text. Throws if the kind of content is
    // unknown or its configuration entry is absent, so callers that can do without a name have to
    // catch that.
    LocalizationId Convert(const IContent& content) const override {
        // For example, area "Characters/", id "x" and end "/Name" give "Characters/x/Name".
        auto named = [](const char* area, const auto& id, const char* end = "") {
            return LocalizationId(area + std::string(id.Text()) + end);
        };
        if (const auto* resource = dynamic_cast<const ResourceContent*>(&content)) {
            // Chests and character parts are tested before NameOf because their names depend on
            // which chest or character it is, and NameOf sees only the type.
            if (const auto* chest = dynamic_cast<const ChestSet*>(resource->Resource.get())) {
                return named("Chests/", chest->ChestId);
            }
            if (const auto* parts = dynamic_cast<const CharacterParts*>(resource->Resource.get())) {
                return named("Characters/", parts->CharacterId, "/Parts");
            }
            return NameOf(*resource->Resource);
        }
        if (const auto* weapon = dynamic_cast<const WeaponContent*>(&content)) {
            const LocalizationId* name = _config->WeaponLocalizationSet.Find(weapon->WeaponId);
            if (name != nullptr) return *name;
            throw KeyNotFoundError(Format("Can't find localization for weapon {0}", weapon->WeaponId.Text()));
        }
        if (const auto* hero = dynamic_cast<const CharacterContent*>(&content)) {
            return named("Characters/", hero->CharacterId, "/Name");
        }
        if (const auto* skill = dynamic_cast<const SkillContent*>(&content)) {
            return named("Skills/", skill->SkillId, "/Name");
        }
        if (const auto* skin = dynamic_cast<const CharacterSkinContent*>(&content)) {
            return named("Skins/", skin->CharacterSkinId);
        }
        if (const auto* gadget = dynamic_cast<const GadgetContent*>(&content)) {
            return named("Gadgets/", gadget->GadgetId);
        }
        if (const auto* clothes = dynamic_cast<const CustomizationItemObtainedContent*>(&content)) {
            return named("Clothes/", clothes->CustomizationItemId);
        }
        if (const auto* vehicle = dynamic_cast<const VehicleContent*>(&content)) {
            return named("Vehicles/", vehicle->VehicleId);
        }
        // Reached by content that none of the casts above matched; a new kind of content needs its
        // own branch.
        throw ArgumentOutOfRangeError("content");
    }

private:
    // Compares exact runtime types, so a derived resource needs its own entry. The amount in the
    // sample object plays no part, and the first matching entry wins.
    LocalizationId NameOf(const IResource& resource) const {
        for (const ResourceLocalization& entry : _config->ResourceLocalizationSet) {
            const IResource& known = *entry.resource;
            if (typeid(known) == typeid(resource)) return entry.name;
        }
        throw KeyNotFoundError("Can't find localization for resource " + ShortNameOf(typeid(resource)));
    }

    IConfigProviderService* _configProviderService;
    // Null until Initialize has run; weapons and plain resources can't be converted before that.
    const ContentToLocalizationIdConfig* _config = nullptr;
};

class ContentItemViewModelFactory final : public Implements<IContentItemViewModelFactory> {
public:
    // The view settings are fetched during construction, so the configuration provider must be
    // able to supply them by then.
    ContentItemViewModelFactory(IConfigProviderService* configProviderService, IAssetDatabase* assetDatabase,
                                ICharacterSkinConfiguration* characterSkinConfiguration,
                                ICashIconConfiguration* cashIconConfiguration)
        : _settings(configProviderService->Get<ResourcesViewSettings>()),
          _assetDatabase(assetDatabase),
          _characterSkinConfiguration(characterSkinConfiguration),
          _cashIconConfiguration(cashIconConfiguration) {}

    std::shared_ptr<ContentItemViewModel> CreateItemViewModel(const ContentItem& contentItem) override {
        auto model = MakeShared<ContentItemViewModel>();
        FillItemViewModel(*model, contentItem);
        return model;
    }

    // Writes into a model that may have been used before, and changes only what the content calls
    // for. Null content, or a kind without a branch here such as WeaponContent, sets the rarity
    // and leaves the icon and amount as they were.
    void FillItemViewModel(ContentItemViewModel& model, const ContentItem& contentItem) override {
        model.ItemRarity.SetValue(contentItem.Rarity);
        const IContent* content = contentItem.Content.get();
        if (content == nullptr) return;
        if (const auto* resource = dynamic_cast<const ResourceContent*>(content)) {
            model.Amount.SetValue(resource->Resource->Amount());
            // Set in both cases, so that a model whose label was hidden for a skin shows it again
            // for a resource. Ad tokens and chests still get their Amount; just the label is
            // hidden.
            model.ShowAmountLabel.SetValue(!Is<AdToken>(*resource->Resource) && !Is<ChestSet>(*resource->Resource));
            model.IconSprite.SetValue(IconOf(*resource));
        } else if (dynamic_cast<const CharacterContent*>(content) != nullptr ||
                   dynamic_cast<const CharacterRandomSkillContent*>(content) != nullptr) {
            ShowIcon(model, _settings->GetIcon(*content));
        } else if (const auto* skin = dynamic_cast<const CharacterSkinContent*>(content)) {
            ShowIcon(model, IconOf(skin->CharacterSkinId));
        } else if (const auto* reward = dynamic_cast<const CharacterSkinProgressionRewardContent*>(content)) {
            ShowIcon(model, IconOf(reward->CharacterSkinId));
        } else if (const auto* gadget = dynamic_cast<const GadgetContent*>(content)) {
            ShowIcon(model, _assetDatabase->GetSprite(static_cast<SpriteAssetId>(gadget->GadgetId)));
        }
    }

private:
    // For content that has no amount to show. Amount itself isn't reset, so the label has to be
    // hidden or an older number could appear.
    static void ShowIcon(ContentItemViewModel& model, const Sprite& icon) {
        model.ShowAmountLabel.SetValue(false);
        model.IconSprite.SetValue(icon);
    }
    // Cash gets an icon chosen by its amount; other resources use the one from the view settings.
    Sprite IconOf(const ResourceContent& content) const {
        if (!Is<Cash>(*content.Resource)) return _settings->GetIcon(content);
        const auto amount = static_cast<float>(content.Resource->Amount());
        return _assetDatabase->GetSprite(_cashIconConfiguration->GetCashIcon(amount));
    }
    Sprite IconOf(const CharacterSkinId& skin) const {
        return _assetDatabase->GetSprite(_characterSkinConfiguration->GetIconId(skin));
    }

    const ResourcesViewSettings* _settings;
    IAssetDatabase* _assetDatabase;
    ICharacterSkinConfiguration* _characterSkinConfiguration;
    ICashIconConfiguration* _cashIconConfiguration;
};

class RewardForMissionViewModelFactory final : public Implements<IRewardForMissionViewModelFactory> {
public:
    explicit RewardForMissionViewModelFactory(IContentToLocalizationIdConverter* converter) : _converter(converter) {}

    // The result may be null, when the content has no name, so callers must check it before use.
    std::shared_ptr<RewardForMissionViewModel> Create(const IContent& content) override {
        if (const auto* resource = dynamic_cast<const ResourceContent*>(&content)) {
            const IResource& what = *resource->Resource;
            // An amount of 50 gives "+$50" for cash or safe cash and "+50" for other resources.
            return Line((Is<Cash>(what) || Is<SafeCash>(what) ? "+$" : "+") + std::to_string(what.Amount()), content);
        }
        if (dynamic_cast<const WeaponContent*>(&content) != nullptr) return Line("+1", content);
        const auto* skill = dynamic_cast<const SkillContent*>(&content);
        const auto* hero = dynamic_cast<const CharacterContent*>(&content);
        // Content that is neither a skill nor a hero has no level here and counts as level 1,
        // which leads to the "Reward/New" text below.
        const int level = skill != nullptr ? skill->Level : hero != nullptr ? hero->Level : 1;
        // A skill or hero at level 3 gives the translated word, a space and "3". At level 1 a hero
        // gets "Reward/Joins" and a skill "Reward/New".
        if (level > 1) return Line(Localisation::Translate("Reward/Level") + " " + std::to_string(level), content);
        return Line(Localisation::Translate(hero != nullptr ? "Reward/Joins" : "Reward/New"), content);
    }

private:
    // The amount is finished text, already translated where it has words, whereas the name is
    // passed on as an id.
    std::shared_ptr<RewardForMissionViewModel> Line(std::string amount, const IContent& content) const {
        auto line = MakeShared<RewardForMissionViewModel>();
        try {
            line->ResourceNameId.SetValue(_converter->Convert(content).Text());
        } catch (const Error&) {  // it has no name: still show the other rewards
            // Names the runtime type of the content, which shows which conversion is needed.
            Log::Error("Implement converter from " + ShortNameOf(typeid(content)) + " to RewardForMissionViewModel");
            return nullptr;
        }
        line->ResourceAmount.SetValue(std::move(amount));
        return line;
    }
    IContentToLocalizationIdConverter* _converter;
};

}  // namespace

// The three classes are local to this file, so other code gets them through these bindings, by
// interface.
BINDING(ContentToLocalizationIdConverter) { builder.BindInterfacesTo<ContentToLocalizationIdConverter>(); }
BINDING(ContentItemViewModelFactory) { builder.BindInterfacesTo<ContentItemViewModelFactory>(); }
BINDING(RewardForMissionViewModelFactory) { builder.BindInterfacesTo<RewardForMissionViewModelFactory>(); }

}  // namespace game
