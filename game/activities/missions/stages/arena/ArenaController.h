/*
 * Gives stages access to the places placed in an arena without tying them to the component that
 * stores them. Callers work with the interface; the component answers from its own lists, which
 * its type description names so that they can be filled from outside the code. The getters return
 * references to those lists, so a result must not be used after the component is gone.
 */
#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class Checkpoint;
class ICutscene;
class SequentialCutscene;

/// The important places of an arena.
class IArenaController {
public:
    virtual ~IArenaController() = default;
    virtual const std::vector<Transform*>& PlayerSpawnPoints() const = 0;
    virtual const std::vector<Transform*>& FlexPositions() const = 0;  // where a winner celebrates
    virtual const std::vector<Transform*>& NpcSpawnPoints() const = 0;
    virtual const std::vector<Transform*>& ResourcesSpawnPoints() const = 0;
    virtual const std::vector<Checkpoint*>& FloorCheckpoints() const = 0;  // these catch anyone who falls off
    virtual ICutscene* Cutscene() const = 0;                               // may be absent
};

class ArenaController : public Component, public IArenaController {
public:
    const std::vector<Transform*>& PlayerSpawnPoints() const override { return _playerSpawnPoints; }
    const std::vector<Transform*>& FlexPositions() const override { return _flexPositions; }
    const std::vector<Transform*>& NpcSpawnPoints() const override { return _npcSpawnPoints; }
    const std::vector<Transform*>& ResourcesSpawnPoints() const override { return _resourcesSpawnPoints; }
    const std::vector<Checkpoint*>& FloorCheckpoints() const override { return _floorCheckpoints; }
    // Defined in the .cpp because converting the stored SequentialCutscene to ICutscene needs the
    // full class, which is only forward declared here.
    ICutscene* Cutscene() const override;

private:
    std::vector<Transform*> _playerSpawnPoints, _flexPositions, _npcSpawnPoints, _resourcesSpawnPoints;
    std::vector<Checkpoint*> _floorCheckpoints;
    Ref<SequentialCutscene> _cutscene;

    DESCRIBED(ArenaController)
};

}  // namespace game
