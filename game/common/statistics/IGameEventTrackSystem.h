/*
 * Declares how gameplay code hands over what has happened, from attacks and hits to crimes,
 * pickups and cash flow. Callers pass plain values and get nothing back.
 */
#pragma once
#include <string>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

// Declared without its values, which is enough to pass it by value here.
enum class CrimeType;

/// Collects events in the game and reports them at intervals.
class IGameEventTrackSystem {
public:
    virtual ~IGameEventTrackSystem() = default;
    virtual void PlayerAttacked(const std::string& weaponId) = 0;
    virtual void TargetImpacted(const std::string& target, const std::string& source, float damage) = 0;
    virtual void CrimeCommited(CrimeType crimeType, float amount, Vector3 coordinate) = 0;
    virtual void ItemCollected(const std::string& item, int amount) = 0;
    virtual void ShootButtonPressed(float durationSeconds, const std::string& weaponId) = 0;
    virtual void CityCashFlow(const std::string& source, int amount, const std::string& details) = 0;
};

}  // namespace game
