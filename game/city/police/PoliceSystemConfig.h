/*
 * Holds the police settings as plain structs and hands them out through const interfaces.
 * PoliceSystemConfig joins the spawn settings with the wave sets: GetWaveSet picks a set by key,
 * and GetConfig of that set picks a wave by crime stars. A wave carries its timing, its
 * composition by category and the settings of its spawners. Maps, wave sets and the angle list are
 * returned as references or views, so the config has to outlive whoever reads them.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/container/Implements.h"
#include "game/city/police/PoliceCategoryId.h"

namespace game {
using namespace engine;

/// How many police of each category there are, or should be.
class IPoliceWaveComposition {
public:
    virtual ~IPoliceWaveComposition() = default;
    virtual const OrderedMap<PoliceCategoryId, int>& Units() const = 0;  // officers on foot
    // PoliceUnitSpawner takes the missing cars of a category off its missing units, since each car
    // needs a driver: 5 missing units and 2 missing cars leave 3 officers on foot.
    virtual const OrderedMap<PoliceCategoryId, int>& Cars() const = 0;
    virtual const OrderedMap<PoliceCategoryId, int>& BlockPosts() const = 0;
    virtual const OrderedMap<PoliceCategoryId, int>& Helicopters() const = 0;
};
// The getters return the maps themselves, not copies, so a later change to a field shows through a
// reference taken earlier.
struct PoliceWaveCompositionConfig : IPoliceWaveComposition {
    const OrderedMap<PoliceCategoryId, int>& Units() const override { return unitsConfig; }
    const OrderedMap<PoliceCategoryId, int>& Cars() const override { return carsConfig; }
    const OrderedMap<PoliceCategoryId, int>& BlockPosts() const override { return blockPosts; }
    const OrderedMap<PoliceCategoryId, int>& Helicopters() const override { return helicopters; }

    OrderedMap<PoliceCategoryId, int> unitsConfig;
    OrderedMap<PoliceCategoryId, int> carsConfig;
    OrderedMap<PoliceCategoryId, int> blockPosts;
    OrderedMap<PoliceCategoryId, int> helicopters;

    DESCRIBED(PoliceWaveCompositionConfig)
};

// Lets a wave hold the settings of different spawners in one list. The virtual destructor is
// needed because they are handled through this base.
class IPoliceSpawnerConfig {
public:
    virtual ~IPoliceSpawnerConfig() = default;
    virtual int PriorityWeight() const = 0;
};
struct AbstractPoliceSpawnerConfig : IPoliceSpawnerConfig {
    int PriorityWeight() const override { return priorityWeight; }

    // Applies when the settings give no weight of their own.
    int priorityWeight = 1;

    DESCRIBED(AbstractPoliceSpawnerConfig)
};

struct PoliceWaveConfig {
    float PoliceFirstWaveDelay = 0;  // s
    float SpawnFrequency = 0;        // s
    PoliceWaveCompositionConfig composition;
    // Shared pointers to the base, as a vector of values would cut off the fields that a derived
    // config adds.
    std::vector<std::shared_ptr<IPoliceSpawnerConfig>> spawners;

    DESCRIBED(PoliceWaveConfig)
};
struct PoliceWaveSetConfig {
    const PoliceWaveConfig& GetConfig(int crimeStarsAmount) const;  // from 1; the last one also applies to more stars

    // These pointers don't own the waves, which have to live as long as the set. GetConfig
    // dereferences the chosen one without a check, so none may be null. The order matters: the
    // first is for one star, the second for two.
    std::vector<const PoliceWaveConfig*> waves;

    DESCRIBED(PoliceWaveSetConfig)
};

struct AngleOffsetWithWeight {
    float AngleOffset = 0;  // degrees
    float Weight = 0;

    DESCRIBED(AngleOffsetWithWeight)
};
/// Where police appear. Distances are in metres.
struct PoliceSpawnConfig {
    float despawnDistance = 0;                                  // from the player
    float characterSafeArea = 0;                                // added to both ends of the range
    Vector2 spawnRange{0};                                      // from the player, on the ground
    std::vector<AngleOffsetWithWeight> angleOffsetWithWeights;  // around the player's back
    float spawnBlockPostDistance = 0;                           // ahead of the player's vehicle
    // PoliceUnitSpawner refuses only when the speed is strictly greater, so at exactly this speed
    // officers still come. A player without a vehicle isn't held back by it.
    float minSpeedForSpawnBlockPost = 0;                        // of that vehicle; above it no officers come on foot
    float minDistanceBetweenBlockPosts = 0;
    float helicopterSpawnRadius = 0;
    float helicopterRadiusToTarget = 0;
    float helicopterHeight = 0;  // the first one's
    float heightBetweenHelicopters = 0;
    std::uint32_t helicopterDropGroundMask = 0;  // layers that officers may be lowered to

    DESCRIBED(PoliceSpawnConfig)
};

class IPoliceSystemConfigurations {
public:
    virtual ~IPoliceSystemConfigurations() = default;
    virtual float SpawnBlockPostDistance() const = 0;
    virtual float MinSpeedForSpawnBlockPost() const = 0;
    virtual float MinDistanceBetweenBlockPosts() const = 0;
    virtual float HelicopterSpawnRadius() const = 0;
    virtual float HelicopterRadiusToTarget() const = 0;
    virtual float HelicopterHeight() const = 0;
    virtual float HeightBetweenHelicopters() const = 0;
    virtual std::uint32_t HelicopterDropGroundMask() const = 0;
    virtual float DespawnDistance() const = 0;
    virtual Vector2 SpawnRange() const = 0;
    // A view into the config's own vector: it becomes invalid if that vector is resized or
    // destroyed.
    virtual std::span<const AngleOffsetWithWeight> AngleOffsetWithWeights() const = 0;
    // Throws KeyNotFoundError for an unknown key. The reference points into the config.
    virtual const PoliceWaveSetConfig& GetWaveSet(const std::string& waveSetKey) const = 0;
};
// Passes the spawn settings on unchanged, except for SpawnRange, which works in the safe area.
struct PoliceSystemConfig : IPoliceSystemConfigurations {
    using Implemented = InterfaceList<IPoliceSystemConfigurations>;
    float SpawnBlockPostDistance() const override { return spawnConfig.spawnBlockPostDistance; }
    float MinSpeedForSpawnBlockPost() const override { return spawnConfig.minSpeedForSpawnBlockPost; }
    float MinDistanceBetweenBlockPosts() const override { return spawnConfig.minDistanceBetweenBlockPosts; }
    float HelicopterSpawnRadius() const override { return spawnConfig.helicopterSpawnRadius; }
    float HelicopterRadiusToTarget() const override { return spawnConfig.helicopterRadiusToTarget; }
    float HelicopterHeight() const override { return spawnConfig.helicopterHeight; }
    float HeightBetweenHelicopters() const override { return spawnConfig.heightBetweenHelicopters; }
    std::uint32_t HelicopterDropGroundMask() const override { return spawnConfig.helicopterDropGroundMask; }
    float DespawnDistance() const override { return spawnConfig.despawnDistance; }
    // Moves both ends outwards by the same distance, so the width stays: a range of 40 to 60 with
    // a safe area of 10 becomes 50 to 70. Readers must not add the safe area again.
    Vector2 SpawnRange() const override { return spawnConfig.spawnRange + spawnConfig.characterSafeArea; }
    std::span<const AngleOffsetWithWeight> AngleOffsetWithWeights() const override {
        return spawnConfig.angleOffsetWithWeights;
    }
    const PoliceWaveSetConfig& GetWaveSet(const std::string& waveSetKey) const override;

    PoliceSpawnConfig spawnConfig;
    // The key is the one GetWaveSet looks for and repeats in its error message.
    OrderedMap<std::string, PoliceWaveSetConfig> waveConfigsSet;

    DESCRIBED(PoliceSystemConfig)
};

}  // namespace game
