/*
 * Picks the quality index for the device and keeps it in the saved game. The first request with a
 * game derives it from the memory size and saves it, and later requests return the saved value
 * unless it is above the maximum.
 */
#include "game/metagame/services/QualityIndexService.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/IQualitySettingsConfiguration.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(QualityIndexService) { builder.Bind<IQualityIndexService, QualityIndexService>(); }

QualityIndexService::QualityIndexService(IGameStateStorage* gameStateStorage,
                                         IQualitySettingsConfiguration* qualitySettingsConfiguration)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _qualitySettingsConfiguration(
          AssertUtils::NotNull(qualitySettingsConfiguration, "qualitySettingsConfiguration")) {}

int QualityIndexService::MaxQualityIndex() {
    if (!_maxQualityIndex) _maxQualityIndex = _qualitySettingsConfiguration.MaxQualityIndex();
    return *_maxQualityIndex;
}

int QualityIndexService::MinQualityIndex() {
    if (!_minQualityIndex) {
        _minQualityIndex =
            _qualitySettingsConfiguration.ConvertToQualityIndex(_qualitySettingsConfiguration.MinimalQualityLevel());
    }
    return *_minQualityIndex;
}

// The score plays no part in the result.
int QualityIndexService::GetQualityIndex(float /*performanceScore*/, int systemMemorySize) {
    // Without a game there is nowhere to keep a choice, so this gives the middle and saves
    // nothing. Limits of 0 and 3 give 3 / 2 = 1.
    if (!_gameStateStorage.IsStateExists()) return (MinQualityIndex() + MaxQualityIndex()) / 2;
    const std::optional<int> saved = _gameStateStorage.Get()->Quality.QualityIndex;
    if (saved && *saved <= MaxQualityIndex()) return *saved;
    // A saved index above the maximum is lowered to it: a saved 5 with a maximum of 3 becomes 3
    // and is saved again.
    const int index = saved ? MaxQualityIndex()
                            : _qualitySettingsConfiguration.ConvertToQualityIndex(
                                  _qualitySettingsConfiguration.CalculateQualityLevel(systemMemorySize));
    SetQualityIndex(index);
    return index;
}

// Needs an existing game and stores the value without checking it against the limits.
void QualityIndexService::SetQualityIndex(int qualityIndex) {
    _gameStateStorage.Get()->Quality.QualityIndex = qualityIndex;
    _gameStateStorage.Save();
}

}  // namespace game
