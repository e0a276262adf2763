#include "game/services/ads/AdRecords.h"

#include <initializer_list>
#include <utility>

#include "engine/base/JsonWriter.h"
#include "engine/services/AdNetwork.h"

namespace game {
namespace {

using namespace engine;

std::string Object(std::initializer_list<std::pair<const char*, std::string>> members) {
    std::string text;
    for (const auto& [name, value] : members) text += (text.empty() ? "" : ",") + JsonText(name) + ":" + value;
    return "{" + text + "}";
}

std::string WriteWaterfall(const AdWaterfall* waterfall) {
    if (waterfall == nullptr) return "null";
    std::string responses;
    for (const AdWaterfall::Response& response : waterfall->Responses) {
        if (!responses.empty()) responses += ",";
        responses +=
            Object({{"AdLoadState", JsonText(response.LoadState)},
                    {"IsBidding", response.IsBidding ? "true" : "false"},
                    {"LatencyMillis", std::to_string(response.Latency)},
                    {"MediatedNetwork", response.Network ? Object({{"Name", JsonText(*response.Network)}}) : "null"},
                    {"Error", response.Error ? AdRecords::Write(*response.Error) : "null"}});
    }
    return Object({{"Name", JsonText(waterfall->Name)},
                   {"TestName", JsonText(waterfall->TestName)},
                   {"LatencyMillis", std::to_string(waterfall->Latency)},
                   {"NetworkResponses", "[" + responses + "]"}});
}

}  // namespace

std::string AdRecords::Write(const AdInfo& info) {
    return Object({{"AdUnitIdentifier", JsonText(info.Unit)},
                   {"AdFormat", JsonText(info.Format)},
                   {"NetworkName", JsonText(info.Network)},
                   {"NetworkPlacement", JsonText(info.NetworkPlacement)},
                   {"Placement", JsonText(info.Placement)},
                   {"CreativeIdentifier", JsonText(info.Creative)},
                   {"DspName", JsonText(info.Buyer)},
                   {"WaterfallInfo", WriteWaterfall(info.Waterfall.get())}});
}

std::string AdRecords::Write(const AdError& error) {
    return Object({{"Code", JsonText(error.Code)},
                   {"Message", JsonText(error.Message)},
                   {"MediatedNetworkErrorCode", std::to_string(error.NetworkCode)},
                   {"MediatedNetworkErrorMessage", JsonText(error.NetworkMessage)},
                   {"AdLoadFailureInfo", JsonText(error.LoadFailure)},
                   {"WaterfallInfo", WriteWaterfall(error.Waterfall.get())}});
}

}  // namespace game
