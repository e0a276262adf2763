/*
 * Reports the cash and the safe cash in a price or a content to the analytics: the converters pick
 * out the amounts, and each of the two goes to its own receiver, so one payment can make two
 * reports, one or none.
 */
#include "game/metagame/money/ResourceFlowMediator.h"

#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/statistics/IGameEventTrackSystem.h"
#include "game/metagame/money/ResourceTransactionData.h"

namespace game {

BINDING(ResourceFlowMediator) { builder.Bind<IResourceFlowMediator, ResourceFlowMediator>(); }

void ResourceFlowMediator::RecordPayment(const IPrice& price, const ResourceTransactionData& data) {
    const std::string reason = data.Reason.value_or(""), details = data.Details.value_or("");
    int amount = 0;
    if (_priceConverter.TryToCash(&price, amount)) _gameEventTrackSystem.CityCashFlow(reason, amount, details);
    if (_priceConverter.TryToSafeCash(&price, amount)) Analytics::SafeCashFlow(reason, amount, details);
}

void ResourceFlowMediator::RecordReceipt(const IContent& content, const ResourceTransactionData& data) {
    // Data with neither a reason nor details marks a receipt that isn't reported. An empty text
    // still counts as data: a Reason of "" passes this check.
    if (data == ResourceTransactionData{}) return;
    const std::string reason = data.Reason.value_or(""), details = data.Details.value_or("");
    int amount = 0;
    if (_contentConverter.TryToCash(&content, amount)) _gameEventTrackSystem.CityCashFlow(reason, amount, details);
    if (_contentConverter.TryToSafeCash(&content, amount)) Analytics::SafeCashFlow(reason, amount, details);
}

}  // namespace game
