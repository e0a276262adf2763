/*
 * Declares the model that puts one piece of content into a game and answers questions about what
 * that game already holds. ContentService calls ApplyContent once it has fitted a cash grant to
 * the limit, and asks the other two methods while it decides what a chest item turns into.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/metagame/shop/IContentModel.h"

namespace game {

class CharacterSet;
class ICharacterPrioritizedSkillsModel;
class ICharacterProvider;
class ICharacterSetFactory;
class IGadgetProvider;
class IGameMetricWriter;
class IResourceFlowMediator;
class IResourceModel;
class ISignalObserver;
class IVehiclesProgressService;
class SkillOwner;

class ContentModel final : public Implements<IContentModel> {
public:
    ContentModel(IResourceModel* resourceModel, ICharacterPrioritizedSkillsModel* characterPrioritizedSkillsModel,
                 ICharacterSetFactory* characterSetFactory, ICharacterProvider* characterProvider,
                 IGadgetProvider* gadgetProvider, ISignalObserver* signalObserver, IGameMetricWriter* gameMetricWriter,
                 IResourceFlowMediator* resourceFlowMediator, IVehiclesProgressService* vehiclesProgressService);

    bool HasUniqueContent(Game& game, const IUniqueContent& uniqueContent) override;
    // ContentService cuts cash to the limit before this call and opens chests after it, so code
    // that calls the model directly goes past both steps.
    void ApplyContent(Game& game, const std::shared_ptr<IContent>& content,
                      const ResourceTransactionData& data) override;
    // The id can be missing: ContentService tests IsMissing() and pays money instead, so check it
    // before use.
    SkillId FindRandomSkill(Game& game) override;

private:
    void Apply(Game& game, const IContent& content);
    /// Reports a finished grant: a listener that fails doesn't make the grant fail.
    template <class Signal> void Tell(const Signal& signal);
    void ApplySkill(Game& game, SkillId skillId, int level);
    void ApplyGadget(Game& game, GadgetId gadgetId, bool equipImmediately);
    void ApplySkin(Game& game, CharacterSkinId skinId);
    void GrantWhatWaits(Game& game);  // grants things whose hero or gadget now exists
    std::shared_ptr<SkillOwner> FindSkillOwner(SkillId skillId);

    // The collaborators are held as references and not owned, so they have to outlive this model.
    IResourceModel& _resourceModel;
    ICharacterPrioritizedSkillsModel& _characterPrioritizedSkillsModel;
    ICharacterSetFactory& _characterSetFactory;
    ICharacterProvider& _characterProvider;
    IGadgetProvider& _gadgetProvider;
    ISignalObserver& _signalObserver;
    IGameMetricWriter& _gameMetricWriter;
    IResourceFlowMediator& _resourceFlowMediator;
    IVehiclesProgressService& _vehiclesProgressService;
};

}  // namespace game
