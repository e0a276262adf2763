/*
 * Turns ad records into JSON text, with the waterfall nested inside. Both Write overloads pass
 * their waterfall to WriteWaterfall, which calls the error overload for a response that has an
 * error, so the nesting goes as deep as errors carry waterfalls of their own.
 */
#include "game/services/ads/AdRecords.h"

#include "engine/base/JsonWriter.h"
#include "engine/services/AdNetwork.h"

namespace game {
namespace {

using namespace engine;

std::string WriteWaterfall(const AdWaterfall* waterfall) {
    // Ads and errors may come without a waterfall; the key then stays in the record with the value
    // null.
    if (waterfall == nullptr) return "null";
    std::string responses;
    for (const AdWaterfall::Response& response : waterfall->Responses) {
        // The comma goes before each response except the first, so no responses give [] and two
        // give [{...},{...}].
        if (!responses.empty()) responses += ",";
        // Nested objects and null go through AddJson because they are JSON already; an absent
        // network or error is written as null, not left out.
        responses += JsonObject()
                         .Add("AdLoadState", response.LoadState)
                         .Add("IsBidding", response.IsBidding)
                         .Add("LatencyMillis", response.Latency)
                         .AddJson("MediatedNetwork",
                                  response.Network ? JsonObject().Add("Name", *response.Network).Text() : "null")
                         .AddJson("Error", response.Error ? AdRecords::Write(*response.Error) : "null")
                         .Text();
    }
    return JsonObject()
        .Add("Name", waterfall->Name)
        .Add("TestName", waterfall->TestName)
        .Add("LatencyMillis", waterfall->Latency)
        .AddJson("NetworkResponses", "[" + responses + "]")
        .Text();
}

}  // namespace

std::string AdRecords::Write(const AdInfo& info) {
    return JsonObject()
        .Add("AdUnitIdentifier", info.Unit)
        .Add("AdFormat", info.Format)
        .Add("NetworkName", info.Network)
        .Add("NetworkPlacement", info.NetworkPlacement)
        .Add("Placement", info.Placement)
        .Add("CreativeIdentifier", info.Creative)
        .Add("DspName", info.Buyer)
        .AddJson("WaterfallInfo", WriteWaterfall(info.Waterfall.get()))
        .Text();
}

std::string AdRecords::Write(const AdError& error) {
    return JsonObject()
        .Add("Code", error.Code)
        .Add("Message", error.Message)
        .Add("MediatedNetworkErrorCode", error.NetworkCode)
        .Add("MediatedNetworkErrorMessage", error.NetworkMessage)
        .Add("AdLoadFailureInfo", error.LoadFailure)
        .AddJson("WaterfallInfo", WriteWaterfall(error.Waterfall.get()))
        .Text();
}

}  // namespace game
