#include "game/metagame/storage/GameConfigModifier.h"

#include "engine/base/JsonMerge.h"
#include "engine/base/JsonReader.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/common/log/TechFunnelLogger.h"
#include "game/metagame/configuration/GameConfigCheck.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/storage/IDataSerializer.h"
#include "game/metagame/storage/IRemoteDataService.h"

namespace game {

BINDING(GameConfigModifier) { builder.BindInterfacesTo<GameConfigModifier>(); }

namespace {

struct FunnelEvent {
    FunnelEvent() { TechFunnelLogger::WriteEvent("ModifyGameConfig.Begin"); }
    ~FunnelEvent() { TechFunnelLogger::WriteEvent("ModifyGameConfig.End"); }
};

}  // namespace

GameConfigModifier::GameConfigModifier(IDataSerializer* dataSerializer, IRemoteDataService* remoteDataService)
    : _dataSerializer(AssertUtils::NotNull(dataSerializer, "dataSerializer")),
      _remoteDataService(AssertUtils::NotNull(remoteDataService, "remoteDataService")) {}
GameConfigModifier::~GameConfigModifier() = default;

std::pair<GameConfig*, bool> GameConfigModifier::Modify(GameConfig* source) {
    AssertUtils::NotNull(source, "source");
    std::string transform;
    if (!_remoteDataService.IsInitialized()) {
        DevLogs::LogError("The remote data service is not initialized. An empty transformation will be used.");
    } else {
        transform = _remoteDataService.GetData(GameConfigTransformationKey).value_or("");
        if (auto warning = DevLogs::Warning(); warning && transform.empty()) {  // normal without remote data
            warning.Log(
                "The remote data does not contains transformation for GameConfig. An empty transformation will be "
                "used.");
        }
    }
    if (transform.empty()) transform = "{}";

    FunnelEvent event;
    if (auto modified = TryModifyFast(source, transform)) return *modified;
    std::string json = _dataSerializer.Serialize(*source);
    try {
        auto modified = _dataSerializer.Deserialize<GameConfig>(MergeJson(json, transform));
        CheckGameConfig(*modified);
        return {Keep(std::move(modified)), true};
    } catch (const Error& error) {
        DevLogs::LogError(
            "An error has occurred while modifying GameConfig. A source GameConfig will be used. "
            "Transformation: " +
            transform + " Error: " + error.what());
        return {Keep(_dataSerializer.Deserialize<GameConfig>(json)), false};
    }
}

/// If nothing changes, or only the version, no copy is needed.
std::optional<std::pair<GameConfig*, bool>> GameConfigModifier::TryModifyFast(GameConfig* source,
                                                                              const std::string& transform) {
    try {
        std::string plain = PlainJson(transform);
        JsonReader reader(plain, "transformation");
        std::string key;
        reader.BeginObject();
        if (!reader.NextKey(key)) return std::pair(source, false);
        if (key != "Version") return std::nullopt;
        JsonReader::Place value = reader.Here();
        reader.Skip();
        if (reader.NextKey(key)) return std::nullopt;
        reader.GoTo(value);
        source->Version = reader.ReadText();
        return std::pair(source, true);
    } catch (const Error& error) {
        DevLogs::LogError(
            "An error has occurred while parsing transformation. A source GameConfig will be used. "
            "Transformation: " +
            transform + " Error: " + error.what());
        return std::pair(source, false);
    }
}

GameConfig* GameConfigModifier::Keep(std::unique_ptr<GameConfig> config) {
    return _made.emplace_back(std::move(config)).get();
}

}  // namespace game
