#pragma once
#include <memory>

#include "game/common/Ids.h"

namespace game {

class IContent;
struct ContentItem;
struct ContentItemViewModel;
struct RewardForMissionViewModel;

/// The names of resources and weapons.
class IContentToLocalizationIdConverter {
public:
    virtual ~IContentToLocalizationIdConverter() = default;
    virtual LocalizationId Convert(const IContent& content) const = 0;  // an error if it has no name
};

/// Shows an offered or granted item on a card.
class IContentItemViewModelFactory {
public:
    virtual ~IContentItemViewModelFactory() = default;
    virtual void FillItemViewModel(ContentItemViewModel& itemViewModel, const ContentItem& contentItem) = 0;
    virtual std::shared_ptr<ContentItemViewModel> CreateItemViewModel(const ContentItem& contentItem) = 0;
};

/// A line in the list of a mission's rewards.
class IRewardForMissionViewModelFactory {
public:
    virtual ~IRewardForMissionViewModelFactory() = default;
    virtual std::shared_ptr<RewardForMissionViewModel> Create(const IContent& content) = 0;  // nullptr: not to be shown
};

}  // namespace game
