/*
 * Declares the service that remembers the device's quality index. The index itself lives in the
 * saved game, and only the two limits are held here.
 */
#pragma once
#include <optional>

#include "engine/container/Implements.h"
#include "game/metagame/services/IQualityIndexService.h"

namespace game {
using namespace engine;

class IGameStateStorage;
class IQualitySettingsConfiguration;

class QualityIndexService final : public Implements<IQualityIndexService> {
public:
    QualityIndexService(IGameStateStorage* gameStateStorage,
                        IQualitySettingsConfiguration* qualitySettingsConfiguration);

    // Both limits are read once and then kept.
    int MaxQualityIndex() override;
    int MinQualityIndex() override;
    int GetQualityIndex(float performanceScore, int systemMemorySize) override;
    void SetQualityIndex(int qualityIndex) override;

private:
    IGameStateStorage& _gameStateStorage;
    IQualitySettingsConfiguration& _qualitySettingsConfiguration;
    // Empty until first asked for. After that, a change in the configuration isn't seen by this
    // object.
    std::optional<int> _maxQualityIndex, _minQualityIndex;
};

}  // namespace game
