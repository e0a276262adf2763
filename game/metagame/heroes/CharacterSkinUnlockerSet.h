#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"

namespace game {

class ICharacterSkinConfiguration;
class ICharacterSkinGoalFactory;
class ICharacterSkinUnlocker;
class ICharacterSkinUnlockerConfig;
class IGameMetric;
struct CharacterSkinUnlockerSetState;

/// One unlocker for each one configured, created for each query; their progress is kept in the record.
class CharacterSkinUnlockerSet {
public:
    CharacterSkinUnlockerSet(std::shared_ptr<CharacterSkinUnlockerSetState> state,
                             ICharacterSkinGoalFactory* characterSkinGoalFactory,
                             ICharacterSkinConfiguration* characterSkinConfiguration);

    /// Adds missing records. Call it first whenever the configuration may have changed.
    void Refresh();
    std::vector<std::shared_ptr<ICharacterSkinUnlocker>> Unlockers() const;
    std::shared_ptr<ICharacterSkinUnlocker> FindUnlocker(CharacterSkinId characterSkinId) const;  // nullptr: none
    bool ConsumeMetric(const IGameMetric& metric);  // true if it counted for any of them
    std::shared_ptr<ICharacterSkinUnlocker> CreateSkinUnlocker(const ICharacterSkinUnlockerConfig& config) const;

private:
    std::shared_ptr<CharacterSkinUnlockerSetState> _state;
    ICharacterSkinGoalFactory& _characterSkinGoalFactory;
    ICharacterSkinConfiguration& _characterSkinConfiguration;
};

}  // namespace game
