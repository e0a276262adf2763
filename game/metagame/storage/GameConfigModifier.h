#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/container/Implements.h"
#include "game/metagame/storage/IGameConfigModifier.h"

namespace game {
using namespace engine;

class IDataSerializer;
class IRemoteDataService;

/// Changes are a JSON object, merged into the configuration's own JSON form. If anything is wrong with them, the game
/// uses the authored configuration.
class GameConfigModifier final : public Implements<IGameConfigModifier> {
public:
    GameConfigModifier(IDataSerializer* dataSerializer, IRemoteDataService* remoteDataService);
    ~GameConfigModifier();

    std::pair<GameConfig*, bool> Modify(GameConfig* source) override;

private:
    static std::optional<std::pair<GameConfig*, bool>> TryModifyFast(GameConfig* source, const std::string& transform);
    GameConfig* Keep(std::unique_ptr<GameConfig> config);

    static constexpr const char* GameConfigTransformationKey = "config_transform_GameConfig";
    IDataSerializer& _dataSerializer;
    IRemoteDataService& _remoteDataService;
    std::vector<std::unique_ptr<GameConfig>> _made;
};

}  // namespace game
